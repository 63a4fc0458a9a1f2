#include "sandbox/tank/OctreeObjectManager.h"

namespace {
std::vector<ICollision *> mDynamicList;
}

BoundsOctree<ICollision *> &OctreeObjectManager::GetOctree()
{
	static BoundsOctree<ICollision *> boundsTree(15, Vec3(0), 1, 0.1f);
	return boundsTree;
}

void OctreeObjectManager::AddDynamicObj(ICollision &thing)
{
	mDynamicList.push_back(&thing);
}

void OctreeObjectManager::RemoveDynamicObj(ICollision &thing)
{
	if (const auto place = std::ranges::find(mDynamicList, &thing); place != mDynamicList.end())
		mDynamicList.erase(place);
}

void OctreeObjectManager::ProcessDynamicBound()
{
	for (ICollision *thing : mDynamicList) {
		GetOctree().Remove(thing);
		GetOctree().Add(thing, thing->GetBounds());
	}
}
