#pragma once

#include "sandbox/tank/BoundsOctree.h"

#include <vector>

class Object;

// Something that takes room in the sandbox.
struct ICollision {
	virtual ~ICollision() = default;
	virtual Bounds GetBounds() const = 0;
	virtual Object &GetSceneObject() const = 0;
};

// The octree of all things in the sandbox. Bricks add and remove themselves. The places of moving things
// (AddDynamicObj) are updated only by ProcessDynamicBound.
class OctreeObjectManager {
public:
	static BoundsOctree<ICollision *> &GetOctree();
	// Code that adds a thing must remove it before the thing is destroyed.
	static void AddDynamicObj(ICollision &thing);
	static void RemoveDynamicObj(ICollision &thing);
	static void ProcessDynamicBound();
};
