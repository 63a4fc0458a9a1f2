#include "engine/physics/CharacterController.h"

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionDispatch/btGhostObject.h>
#include <BulletDynamics/Character/btKinematicCharacterController.h>

DESCRIBE(CharacterController, radius, height, stepHeight)

// The objects that stand for a CharacterController in the physics library.
struct Walker {
	Walker(float radius, float height, float stepHeight) : shape(radius, height - 2 * radius)
	{
		ghost.setCollisionShape(&shape);
		ghost.setCollisionFlags(btCollisionObject::CF_CHARACTER_OBJECT);
		world->Library().addCollisionObject(&ghost, btBroadphaseProxy::CharacterFilter, btBroadphaseProxy::AllFilter);
		controller = std::make_unique<btKinematicCharacterController>(&ghost, &shape, stepHeight, btVector3(0, 1, 0));
		controller->setGravity({0, 0, 0}); // whoever moves it also lets it fall
		controller->setUseGhostSweepTest(false);
	}
	~Walker() { world->Library().removeCollisionObject(&ghost); }

	std::shared_ptr<PhysicsWorld> world = PhysicsWorld::Join();
	btPairCachingGhostObject ghost;
	btCapsuleShape shape;
	std::unique_ptr<btKinematicCharacterController> controller;
};

CharacterController::CharacterController() = default;
CharacterController::~CharacterController() = default;

void CharacterController::Move(Vec3 by)
{
	if (!mWalker)
		mWalker = std::make_unique<Walker>(radius, height, stepHeight);
	btDiscreteDynamicsWorld &world = mWalker->world->Library();
	mWalker->world->FollowScene();
	mWalker->ghost.setWorldTransform(btTransform(btQuaternion::getIdentity(), ToLibrary(GetObject().Position())));
	world.updateSingleAabb(&mWalker->ghost);
	mWalker->controller->setWalkDirection(ToLibrary(by));
	mWalker->controller->preStep(&world);
	mWalker->controller->playerStep(&world, Time::FixedStep);
	GetObject().SetPosition(FromLibrary(mWalker->ghost.getWorldTransform().getOrigin()));
}

void CharacterController::OnDisabled()
{
	mWalker = nullptr;
}
