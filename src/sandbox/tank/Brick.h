#pragma once

#include "engine/Component.h"
#include "sandbox/tank/OctreeObjectManager.h"

// Stands in the way of the sandbox's tank. Things are stopped by its collider in the layer "Brick"; this component
// notes in the octree where it stands.
class Brick : public Component, public ICollision {
public:
	Bounds GetBounds() const override;
	Object &GetSceneObject() const override { return GetObject(); }

protected:
	void OnStart() override { OctreeObjectManager::GetOctree().Add(this, GetBounds()); }
	void OnDestroyed() override { OctreeObjectManager::GetOctree().Remove(this); }

	DESCRIBED(Brick, Component)
};
