#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// A wheel below a RigidBody: it carries the body on a spring, drives, steers and brakes it. The wheels that are there
// when the body begins belong to it.
class WheelCollider : public Component {
public:
	float radius = 0.5f;
	float suspensionDistance = 0.3f; // how far the spring can push the wheel down
	Vec3 centre{0};                  // its place while the spring is pressed together, in the object's local space
	float stiffness = 80;            // of the spring; if it is too soft, a heavy body touches the ground
	float damping = 8;
	float grip = 2; // how strongly the wheel grips the ground before it slides

	float motorTorque = 0;
	float brakeTorque = 0; // while it is above 0, the motor has no effect
	float steerAngle = 0;  // degrees to the right

	bool IsGrounded() const { return mIsGrounded; }
	// Returns where the wheel touches the ground, in the world.
	Vec3 GroundPoint() const { return mGroundPoint; }

private:
	friend struct Body;

	bool mIsGrounded = false;
	Vec3 mGroundPoint{0};

	DESCRIBED(WheelCollider, Component)
};
