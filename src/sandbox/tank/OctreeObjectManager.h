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

// Where everything stands. Bricks come and go by themselves; what moves is looked at anew when somebody asks for it.
class OctreeObjectManager {
public:
	static BoundsOctree<ICollision *> &GetOctree();
	// Whoever adds a thing takes it away before it goes.
	static void AddDynamicObj(ICollision &thing);
	static void RemoveDynamicObj(ICollision &thing);
	static void ProcessDynamicBound();
};
