#include "engine/physics/RigidBody.h"

#include "engine/Object.h"
#include "engine/physics/PhysicsWorld.h"

DESCRIBE(RigidBody, mass, isKinematic, isFalling, drag, angularDrag, friction)

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

Body *RigidBody::GetBody() const
{
	if (!mBody && !isKinematic && IsRunning())
		mBody = std::make_unique<Body>(const_cast<RigidBody &>(*this), mCentreOfMass);
	return mBody.get();
}

Vec3 RigidBody::Velocity() const
{
	const Body *body = GetBody();
	return body ? FromLibrary(mBody->Library().getLinearVelocity()) : Vec3(0);
}

void RigidBody::SetVelocity(Vec3 velocity)
{
	if (Body *body = GetBody())
		body->Library().setLinearVelocity(ToLibrary(velocity));
}

void RigidBody::SetRotation(Quat rotation)
{
	GetObject().SetRotation(rotation);
}

void RigidBody::SetCentreOfMass(Vec3 centre)
{
	mCentreOfMass = centre;
	mBody = nullptr;
}

void RigidBody::AddForce(Vec3 force)
{
	if (Body *body = GetBody())
		body->Library().applyCentralForce(ToLibrary(force));
}

void RigidBody::AddForceAt(Vec3 force, Vec3 place)
{
	if (Body *body = GetBody())
		body->Library().applyForce(ToLibrary(force), ToLibrary(place) - body->Library().getCenterOfMassPosition());
}

void RigidBody::AddOwnTorque(Vec3 torque)
{
	if (Body *body = GetBody())
		body->Library().applyTorque(ToLibrary(GetObject().Rotation() * torque));
}

void RigidBody::OnDisabled()
{
	mBody = nullptr;
}

void RigidBody::OnFixedStep()
{
	if (GetBody())
		PhysicsWorld::Join()->Step();
}
