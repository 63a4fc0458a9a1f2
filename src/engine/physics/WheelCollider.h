#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// A wheel below a RigidBody: it carries the body on a spring, drives, steers and brakes it. The wheels that are there
// when the body begins belong to it.
class WheelCollider : public Component {
public:
	float radius = 0.5f;
	float suspensionDistance = 0.3f; // how far the spring lets it down
	Vec3 centre{0};                  // with the spring pressed together, in the object's own space
	float stiffness = 80;            // of the spring; a soft one lets a heavy body lie on its belly
	float damping = 8;
	float grip = 2; // how much it holds before it slides

	float motorTorque = 0;
	float brakeTorque = 0; // while it brakes, the motor has no say
	float steerAngle = 0;  // degrees to the right

	bool IsGrounded() const { return mIsGrounded; }
	// Where it touches the ground, in the world.
	Vec3 GroundPoint() const { return mGroundPoint; }

private:
	friend struct Body;

	bool mIsGrounded = false;
	Vec3 mGroundPoint{0};

	DESCRIBED(WheelCollider, Component)
};
