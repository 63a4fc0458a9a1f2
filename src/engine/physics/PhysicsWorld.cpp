#include "engine/physics/PhysicsWorld.h"

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/input/Cast.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"

#include <algorithm>
#include <utility>

namespace {
// Returns the width, height and depth of a box, or the radius and height of a sphere or capsule.
Vec3 MeasureOf(const Collider &collider)
{
	if (const auto *box = dynamic_cast<const BoxCollider *>(&collider))
		return box->Size();
	const auto *ball = dynamic_cast<const SphereCollider *>(&collider);
	return ball ? Vec3(ball->Radius(), ball->Height(), 0) : Vec3(0);
}

std::unique_ptr<btCollisionShape> ShapeOf(const Collider &collider)
{
	const Vec3 scale = glm::abs(collider.GetObject().WorldScale()), measure = MeasureOf(collider);
	if (dynamic_cast<const BoxCollider *>(&collider))
		return std::make_unique<btBoxShape>(ToLibrary(measure * scale / 2.f));
	const float radius = measure.x * scale.x, height = measure.y * scale.y;
	if (height > 2 * radius)
		return std::make_unique<btCapsuleShape>(radius, height - 2 * radius);
	return std::make_unique<btSphereShape>(radius);
}

btTransform PlaceOf(const Collider &collider)
{
	const Object &object = collider.GetObject();
	return btTransform(ToLibrary(object.Rotation()), ToLibrary(object.ToWorld(collider.Centre())));
}

bool IsCarried(const Collider &collider)
{
	const Object &object = collider.GetObject();
	const Ref<RigidBody> body = object.GetAbove<RigidBody>();
	return (body && !body->isKinematic) || object.GetAbove<CharacterController>();
}

// Finds the ground below the wheels of a body, but never the body itself.
struct WheelRays : btVehicleRaycaster {
	WheelRays(btCollisionWorld &world, const btCollisionObject &own) : world(world), own(own) {}

	void *castRay(const btVector3 &from, const btVector3 &to, btVehicleRaycasterResult &result) override
	{
		struct Closest : btCollisionWorld::ClosestRayResultCallback {
			using ClosestRayResultCallback::ClosestRayResultCallback;
			bool needsCollision(btBroadphaseProxy *proxy) const override { return proxy->m_clientObject != own; }
			const btCollisionObject *own = nullptr;
		} closest(from, to);
		closest.own = &own;
		world.rayTest(from, to, closest);
		if (!closest.hasHit())
			return nullptr;
		result.m_hitPointInWorld = closest.m_hitPointWorld;
		result.m_hitNormalInWorld = closest.m_hitNormalWorld.normalized();
		result.m_distFraction = closest.m_closestHitFraction;
		// The vehicle only wants to know whether there is ground, and how fast it moves if it is a body.
		return const_cast<btCollisionObject *>(closest.m_collisionObject);
	}

	btCollisionWorld &world;
	const btCollisionObject &own;
};
}

PhysicsWorld::PhysicsWorld()
{
	mWorld.setGravity({0, -9.81f, 0});
	mBroadphase.getOverlappingPairCache()->setInternalGhostPairCallback(&mGhostPairs);
}

std::shared_ptr<PhysicsWorld> PhysicsWorld::Join()
{
	static std::weak_ptr<PhysicsWorld> running;
	std::shared_ptr<PhysicsWorld> world = running.lock();
	if (!world)
		running = world = std::shared_ptr<PhysicsWorld>(new PhysicsWorld());
	return world;
}

void PhysicsWorld::Step()
{
	if (std::exchange(mLastStep, Time::Game()) == Time::Game())
		return;
	FollowScene();
	for (Body *body : bodies)
		body->BeginStep();
	mWorld.stepSimulation(Time::FixedStep, 0);
	for (Body *body : bodies)
		body->EndStep();
}

void PhysicsWorld::FollowScene()
{
	for (auto &[collider, standing] : mStanding)
		standing.isThere = false;
	ForEachSolid([this](Collider &collider) {
		if (!IsCarried(collider))
			Follow(collider);
	});
	std::erase_if(mStanding, [](const auto &entry) { return !entry.second.isThere; });
}

void PhysicsWorld::Follow(Collider &collider)
{
	Standing &standing = mStanding[&collider];
	standing.isThere = true;
	const Vec3 measure = MeasureOf(collider);
	const std::uint32_t placement = collider.GetObject().PlacementNumber();
	// A new collider may have the same address as one that is gone.
	if (standing.collider.Find() == &collider && standing.placement == placement && standing.measure == measure)
		return;
	standing.object = nullptr;
	standing.shape = ShapeOf(collider);
	standing.object = {new btCollisionObject(), [this](btCollisionObject *object) {
						   mWorld.removeCollisionObject(object);
						   delete object;
					   }};
	standing.object->setCollisionShape(standing.shape.get());
	standing.object->setWorldTransform(PlaceOf(collider));
	standing.object->setUserPointer(&collider);
	mWorld.addCollisionObject(standing.object.get(), btBroadphaseProxy::StaticFilter);
	standing.collider = collider;
	standing.measure = measure;
	standing.placement = collider.GetObject().PlacementNumber();
}

Body::Body(RigidBody &owner, Vec3 centreOfMass) : owner(owner), centreOfMass(centreOfMass)
{
	const btTransform fromWorld = PlaceOfOwner().inverse();
	for (const Ref<Collider> &collider : owner.GetObject().GetAllBelow<Collider>()) {
		if (collider->isTrigger)
			continue;
		parts.push_back(ShapeOf(*collider));
		shape.addChildShape(fromWorld * PlaceOf(*collider), parts.back().get());
	}
	btVector3 inertia(1, 1, 1);
	if (!parts.empty())
		shape.calculateLocalInertia(owner.mass, inertia);
	btRigidBody::btRigidBodyConstructionInfo info(owner.mass, nullptr, &shape, inertia);
	info.m_startWorldTransform = PlaceOfOwner();
	info.m_linearDamping = owner.drag;
	info.m_angularDamping = owner.angularDrag;
	info.m_friction = owner.friction;
	body = std::make_unique<btRigidBody>(info);
	body->setActivationState(DISABLE_DEACTIVATION);
	placement = owner.GetObject().PlacementNumber();
	world->Library().addRigidBody(body.get());
	if (!owner.isFalling)
		body->setGravity({0, 0, 0});
	world->bodies.push_back(this);
	AddWheels();
}

Body::~Body()
{
	if (vehicle)
		world->Library().removeVehicle(vehicle.get());
	world->Library().removeRigidBody(body.get());
	std::erase(world->bodies, this);
}

btTransform Body::PlaceOfOwner() const
{
	const Object &object = owner.GetObject();
	return btTransform(ToLibrary(object.Rotation()), ToLibrary(object.Position() + object.Rotation() * centreOfMass));
}

void Body::AddWheels()
{
	wheels = owner.GetObject().GetAllBelow<WheelCollider>();
	if (wheels.empty())
		return;
	raycaster = std::make_unique<WheelRays>(world->Library(), *body);
	vehicle = std::make_unique<btRaycastVehicle>(btRaycastVehicle::btVehicleTuning(), body.get(), raycaster.get());
	vehicle->setCoordinateSystem(0, 1, 2);
	const btTransform fromWorld = PlaceOfOwner().inverse();
	for (const Ref<WheelCollider> &wheel : wheels) {
		btRaycastVehicle::btVehicleTuning tuning;
		tuning.m_suspensionStiffness = wheel->stiffness;
		tuning.m_suspensionCompression = tuning.m_suspensionDamping = wheel->damping;
		tuning.m_maxSuspensionTravelCm = wheel->suspensionDistance * 100;
		tuning.m_maxSuspensionForce = 1e6f;
		tuning.m_frictionSlip = wheel->grip;
		vehicle->addWheel(fromWorld * ToLibrary(wheel->GetObject().ToWorld(wheel->centre)), {0, -1, 0}, {-1, 0, 0},
			wheel->suspensionDistance, wheel->radius, tuning, true);
	}
	world->Library().addVehicle(vehicle.get());
}

void Body::BeginStep()
{
	if (placement != owner.GetObject().PlacementNumber())
		body->setWorldTransform(PlaceOfOwner());
	for (std::size_t i = 0; i < wheels.size(); i++) {
		const WheelCollider *wheel = wheels[i].Get();
		const bool isBraking = wheel && wheel->brakeTorque > 0;
		vehicle->applyEngineForce(wheel && !isBraking ? wheel->motorTorque / wheel->radius : 0, i);
		vehicle->setBrake(isBraking ? wheel->brakeTorque / wheel->radius * Time::FixedStep : 0, i);
		vehicle->setSteeringValue(wheel ? glm::radians(wheel->steerAngle) : 0, i);
	}
}

void Body::EndStep()
{
	const btTransform &place = body->getWorldTransform();
	const Quat rotation = FromLibrary(place.getRotation());
	owner.GetObject().SetRotation(rotation);
	owner.GetObject().SetPosition(FromLibrary(place.getOrigin()) - rotation * centreOfMass);
	placement = owner.GetObject().PlacementNumber();
	for (std::size_t i = 0; i < wheels.size(); i++) {
		if (WheelCollider *wheel = wheels[i].Get()) {
			const btWheelInfo::RaycastInfo &ground = vehicle->getWheelInfo(i).m_raycastInfo;
			wheel->mIsGrounded = ground.m_isInContact;
			wheel->mGroundPoint = FromLibrary(ground.m_contactPointWS);
		}
	}
}
