#pragma once

#include "engine/Math.h"
#include "engine/input/Collider.h"

#include <BulletCollision/CollisionDispatch/btGhostObject.h>
#include <BulletDynamics/Vehicle/btRaycastVehicle.h>
#include <btBulletDynamicsCommon.h>

#include <memory>
#include <unordered_map>
#include <vector>

class RigidBody;
class WheelCollider;
struct Body;

// The physics world, in which rigid bodies move. Only files of this folder include this one, as it brings the headers
// of Bullet, the physics library, along. The first Join makes the world. It is destroyed when nobody holds it any more.
class PhysicsWorld {
public:
	static std::shared_ptr<PhysicsWorld> Join();

	// Moves everything by one fixed step. Further calls in the same step do nothing.
	void Step();
	// Takes over what has changed about the colliders that stand in the scene.
	void FollowScene();

	btDiscreteDynamicsWorld &Library() { return mWorld; }
	std::vector<Body *> bodies;

private:
	PhysicsWorld();

	// A collider of the scene that no body carries, in the physics library.
	struct Standing {
		Ref<Collider> collider;
		std::uint32_t placement = 0;
		Vec3 measure{0};
		std::unique_ptr<btCollisionShape> shape;
		std::shared_ptr<btCollisionObject> object; // its deleter takes it out of the world
		bool isThere = true;
	};
	void Follow(Collider &collider);

	btDefaultCollisionConfiguration mConfiguration;
	btCollisionDispatcher mDispatcher{&mConfiguration};
	btGhostPairCallback mGhostPairs; // lets the library note what each character touches
	btDbvtBroadphase mBroadphase;
	btSequentialImpulseConstraintSolver mSolver;
	btDiscreteDynamicsWorld mWorld{&mDispatcher, &mBroadphase, &mSolver, &mConfiguration};
	std::unordered_map<const Collider *, Standing> mStanding;
	double mLastStep = -1;
};

// The objects that stand for a RigidBody in the physics library. Their origin is the centre of mass.
struct Body {
	Body(RigidBody &owner, Vec3 centreOfMass);
	~Body();

	void BeginStep(); // takes over what has changed about the object and its wheels
	void EndStep();

	btRigidBody &Library() { return *body; }

private:
	btTransform PlaceOfOwner() const;
	void AddWheels();

	std::shared_ptr<PhysicsWorld> world = PhysicsWorld::Join();
	RigidBody &owner;
	Vec3 centreOfMass;
	std::uint32_t placement = 0;
	btCompoundShape shape;
	std::vector<std::unique_ptr<btCollisionShape>> parts;
	std::unique_ptr<btRigidBody> body;
	std::vector<Ref<WheelCollider>> wheels;
	std::unique_ptr<btVehicleRaycaster> raycaster;
	std::unique_ptr<btRaycastVehicle> vehicle;
};

inline btVector3 ToLibrary(Vec3 vector)
{
	return {vector.x, vector.y, vector.z};
}
inline Vec3 FromLibrary(const btVector3 &vector)
{
	return {vector.x(), vector.y(), vector.z()};
}
inline btQuaternion ToLibrary(Quat rotation)
{
	return {rotation.x, rotation.y, rotation.z, rotation.w};
}
inline Quat FromLibrary(const btQuaternion &rotation)
{
	return {rotation.w(), rotation.x(), rotation.y(), rotation.z()};
}
