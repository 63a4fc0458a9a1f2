#pragma once

#include "engine/Math.h"

#include <recastnavigation/DetourCrowd.h>

#include <memory>
#include <vector>

class NavAgent;

// The map of where agents can walk in the scene. It is computed from the scene's colliders, and recomputed whenever one
// of them or an obstacle changes. It exists as long as there are agents.
class NavWorld {
public:
	static std::shared_ptr<NavWorld> Join();

	void Add(NavAgent &agent) { mAgents.push_back(&agent); }
	void Remove(NavAgent &agent);
	// Lets all agents walk for the time of this frame. Further calls in the same frame do nothing.
	void Pass();

private:
	struct Ground;

	static Ground CollectGround();
	void Build(const Ground &ground);
	struct Footing {
		dtPolyRef polygon = 0; // 0 when nobody can stand near the place
		Vec3 place{0};
	};
	Footing FootingNear(Vec3 place) const;
	void Enter(NavAgent &agent);
	void Ask(NavAgent &agent);
	void Show(NavAgent &agent);
	float WayOf(const dtCrowdAgent &walker) const;

	std::vector<NavAgent *> mAgents;
	std::vector<float> mBuiltFrom;
	std::unique_ptr<dtNavMesh, void (*)(dtNavMesh *)> mMesh{nullptr, dtFreeNavMesh};
	std::unique_ptr<dtCrowd, void (*)(dtCrowd *)> mCrowd{nullptr, dtFreeCrowd};
	int mLastFrame = -1;
};
