#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <memory>

struct Body;

// Makes its object a physical body: it falls, is pushed, and stops at the colliders of the scene. Its shape consists of
// the colliders on and below its object, as they are when it begins. It moves in fixed steps, after which its object
// follows; a force counts for the next step only.
//
// A kinematic body is moved by other code, and nothing pushes it. A scene that has only kinematic bodies costs nothing.
class RigidBody : public Component {
public:
	RigidBody();
	~RigidBody() override;

	float mass = 1;
	bool isKinematic = false;
	bool isFalling = true; // whether gravity pulls it down
	float drag = 0;        // the part of its speed that it loses in each second
	float angularDrag = 0.05f;
	float friction = 0.5f;

	Vec3 Velocity() const;
	void SetVelocity(Vec3 velocity);
	void SetRotation(Quat rotation);
	// Sets the centre of mass, in the object's local space. By default it is the object's origin.
	void SetCentreOfMass(Vec3 centre);

	// Forces and places are in the world.
	void AddForce(Vec3 force);
	void AddForceAt(Vec3 force, Vec3 place);
	// The torque is about the object's own axes.
	void AddOwnTorque(Vec3 torque);

protected:
	void OnDisabled() override;
	void OnFixedStep() override;

private:
	// Returns the body in the physics world, which is made when it is first needed. Returns null while this component
	// is kinematic or disabled.
	Body *GetBody() const;

	Vec3 mCentreOfMass{0};
	mutable std::unique_ptr<Body> mBody;

	DESCRIBED(RigidBody, Component)
};
