#include "engine/physics/SphereCast.h"

#include "engine/Object.h"
#include "engine/physics/PhysicsWorld.h"

std::optional<SphereHit> CastSphere(const Ray &ray, float radius, LayerMask layers, float reach)
{
	struct Closest : btCollisionWorld::ClosestConvexResultCallback {
		using ClosestConvexResultCallback::ClosestConvexResultCallback;
		// Finds only colliders that no body carries: all other objects of the library have no user pointer.
		bool needsCollision(btBroadphaseProxy *proxy) const override
		{
			const auto *object = static_cast<const btCollisionObject *>(proxy->m_clientObject);
			const auto *collider = static_cast<const Collider *>(object->getUserPointer());
			return collider && layers >> collider->GetObject().GetLayer() & 1;
		}
		LayerMask layers = 0;
	} closest(ToLibrary(ray.origin), ToLibrary(ray.At(reach)));
	closest.layers = layers;

	const std::shared_ptr<PhysicsWorld> world = PhysicsWorld::Join();
	world->FollowScene();
	const btSphereShape ball(radius);
	const btTransform from(btQuaternion::getIdentity(), closest.m_convexFromWorld);
	const btTransform to(btQuaternion::getIdentity(), closest.m_convexToWorld);
	world->Library().convexSweepTest(&ball, from, to, closest);
	if (!closest.hasHit())
		return {};
	return SphereHit{*static_cast<Collider *>(closest.m_hitCollisionObject->getUserPointer()),
		FromLibrary(closest.m_hitPointWorld), FromLibrary(closest.m_hitNormalWorld),
		closest.m_closestHitFraction * reach};
}
