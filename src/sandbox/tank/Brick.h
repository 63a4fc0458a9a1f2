#pragma once

#include "engine/Component.h"
#include "sandbox/tank/OctreeObjectManager.h"

// A brick that stands in the way of the sandbox's tank. Its collider in the layer "Brick" stops other things; this
// component only enters the brick in the octree.
class Brick : public Component, public ICollision {
public:
	Bounds GetBounds() const override;
	Object &GetSceneObject() const override { return GetObject(); }

protected:
	void OnStart() override { OctreeObjectManager::GetOctree().Add(this, GetBounds()); }
	void OnDestroyed() override { OctreeObjectManager::GetOctree().Remove(this); }

	DESCRIBED(Brick, Component)
};
