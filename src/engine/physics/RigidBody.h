#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <memory>

struct Body;

// Makes its object a thing with a weight: it falls, is pushed, and stops at the colliders of the scene. Its own shape
// are the colliders on and below its object, as they are when it begins. It moves in fixed steps, after which its
// object follows; a force counts for the next step only.
//
// One that is kinematic is moved by others, and nothing pushes it. A scene that has only such ones costs nothing.
class RigidBody : public Component {
public:
	RigidBody();
	~RigidBody() override;

	float mass = 1;
	bool isKinematic = false;
	bool isFalling = true; // pulled down
	float drag = 0;        // parts of its speed that it loses in each second
	float angularDrag = 0.05f;
	float friction = 0.5f;

	Vec3 Velocity() const;
	void SetVelocity(Vec3 velocity);
	void SetRotation(Quat rotation);
	// In the object's own space. By default that is its origin.
	void SetCentreOfMass(Vec3 centre);

	// In the world.
	void AddForce(Vec3 force);
	void AddForceAt(Vec3 force, Vec3 place);
	// About the object's own axes.
	void AddOwnTorque(Vec3 torque);

protected:
	void OnDisabled() override;
	void OnFixedStep() override;

private:
	// Made when it is first needed; null for a kinematic one.
	Body *GetBody() const;

	Vec3 mCentreOfMass{0};
	mutable std::unique_ptr<Body> mBody;

	DESCRIBED(RigidBody, Component)
};
