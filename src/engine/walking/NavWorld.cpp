#include "engine/walking/NavWorld.h"

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Cast.h"
#include "engine/input/Collider.h"
#include "engine/walking/NavAgent.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <utility>

namespace {
constexpr float CellSize = 0.15f, CellHeight = 0.1f;
constexpr int WalkableHeight = 15, WalkableClimb = 3; // in cells
constexpr int MostWalkers = 32;
}

// What the ground is made of. A box can be walked on; whatever is round only stands in the way.
struct NavWorld::Ground {
	struct Box {
		Vec3 top[4];
		float bottom;
	};
	struct Pillar {
		Vec3 foot;
		float radius, height;
	};
	std::vector<Box> boxes;
	std::vector<Pillar> pillars;
	float agentRadius = 0;

	// Returns all of it as numbers, which tell whether anything has changed.
	std::vector<float> Numbers() const
	{
		std::vector<float> numbers{agentRadius};
		auto add = [&](Vec3 place) { numbers.insert(numbers.end(), {place.x, place.y, place.z}); };
		for (const Box &box : boxes) {
			std::ranges::for_each(box.top, add);
			numbers.push_back(box.bottom);
		}
		for (const Pillar &pillar : pillars) {
			add(pillar.foot);
			add({pillar.radius, pillar.height, 0});
		}
		return numbers;
	}
};

std::shared_ptr<NavWorld> NavWorld::Join()
{
	static std::weak_ptr<NavWorld> running;
	std::shared_ptr<NavWorld> world = running.lock();
	if (!world)
		running = world = std::make_shared<NavWorld>();
	return world;
}

void NavWorld::Remove(NavAgent &agent)
{
	std::erase(mAgents, &agent);
	if (agent.mNumber >= 0)
		mCrowd->removeAgent(std::exchange(agent.mNumber, -1));
}

NavWorld::Ground NavWorld::CollectGround()
{
	Ground ground;
	ForEachSolid([&](const Collider &collider) {
		const Object &object = collider.GetObject();
		if (object.GetAbove<NavAgent>() || object.GetAbove<NavObstacle>())
			return;
		if (const auto *box = dynamic_cast<const BoxCollider *>(&collider)) {
			const Vec3 half = box->Size() / 2.f;
			auto corner = [&](float x, float y, float z) {
				return object.ToWorld(box->Centre() + half * Vec3(x, y, z));
			};
			ground.boxes.push_back(
				{{corner(-1, 1, -1), corner(-1, 1, 1), corner(1, 1, 1), corner(1, 1, -1)}, corner(-1, -1, -1).y});
		} else if (const auto *ball = dynamic_cast<const SphereCollider *>(&collider)) {
			const float scale = object.WorldScale().x, half = std::max(ball->Radius(), ball->Height() / 2) * scale;
			ground.pillars.push_back(
				{object.ToWorld(ball->Centre()) - Vec3(0, half, 0), ball->Radius() * scale, 2 * half});
		}
	});
	World::ForEachTop([&](const Object &top) {
		for (const Ref<NavObstacle> &obstacle : top.GetAllBelow<NavObstacle>())
			if (obstacle->IsRunning())
				ground.pillars.push_back({obstacle->GetObject().Position() - Vec3(0, 1, 0), obstacle->radius, 3});
	});
	return ground;
}

void NavWorld::Pass()
{
	if (std::exchange(mLastFrame, Time::Frame()) == Time::Frame())
		return;
	Ground ground = CollectGround();
	for (const NavAgent *agent : mAgents)
		ground.agentRadius = std::max(ground.agentRadius, agent->radius);
	if (std::vector<float> numbers = ground.Numbers(); numbers != mBuiltFrom) {
		Build(ground);
		mBuiltFrom = std::move(numbers);
	}
	if (!mCrowd)
		return;
	for (NavAgent *agent : mAgents) {
		if (agent->mNumber < 0)
			Enter(*agent);
		if (agent->mNumber >= 0 && agent->hasDestination && !agent->isAsked)
			Ask(*agent);
	}
	mCrowd->update(Time::Delta(), nullptr);
	for (NavAgent *agent : mAgents)
		Show(*agent);
}

void NavWorld::Build(const Ground &ground)
{
	for (NavAgent *agent : mAgents)
		agent->mNumber = -1;
	mCrowd = nullptr;
	mMesh = nullptr;
	if (ground.boxes.empty())
		return;

	std::vector<Vec3> corners;
	for (const Ground::Box &box : ground.boxes)
		corners.insert(corners.end(), {box.top[0], box.top[1], box.top[2], box.top[0], box.top[2], box.top[3]});
	Vec3 lowest, highest;
	rcCalcBounds(&corners[0].x, corners.size(), &lowest.x, &highest.x);
	int width = 0, depth = 0;
	rcCalcGridSize(&lowest.x, &highest.x, CellSize, &width, &depth);

	rcContext context(false);
	rcHeightfield solid;
	rcCreateHeightfield(&context, solid, width, depth, &lowest.x, &highest.x, CellSize, CellHeight);
	std::vector<unsigned char> areas(corners.size() / 3);
	std::vector<int> triangles(corners.size());
	for (std::size_t i = 0; i < triangles.size(); i++)
		triangles[i] = i;
	rcMarkWalkableTriangles(&context, 45, &corners[0].x, corners.size(), triangles.data(), areas.size(), areas.data());
	rcRasterizeTriangles(&context, &corners[0].x, areas.data(), areas.size(), solid, WalkableClimb);

	rcCompactHeightfield open;
	rcBuildCompactHeightfield(&context, WalkableHeight, WalkableClimb, solid, open);
	for (const Ground::Box &box : ground.boxes)
		rcMarkConvexPolyArea(&context, &box.top[0].x, 4, box.bottom, box.top[0].y - 2 * CellHeight, RC_NULL_AREA, open);
	for (const Ground::Pillar &pillar : ground.pillars)
		rcMarkCylinderArea(&context, &pillar.foot.x, pillar.radius, pillar.height, RC_NULL_AREA, open);
	rcErodeWalkableArea(&context, int(std::ceil(ground.agentRadius / CellSize)), open);

	rcContourSet contours;
	rcPolyMesh polygons;
	if (!rcBuildDistanceField(&context, open) || !rcBuildRegions(&context, open, 0, 8, 20) ||
		!rcBuildContours(&context, open, 1.3f, 0, contours) || !rcBuildPolyMesh(&context, contours, 6, polygons))
		throw std::runtime_error("the ground cannot be made into one to walk on");
	std::fill_n(polygons.flags, polygons.npolys, 1);

	dtNavMeshCreateParams params{};
	params.verts = polygons.verts;
	params.vertCount = polygons.nverts;
	params.polys = polygons.polys;
	params.polyAreas = polygons.areas;
	params.polyFlags = polygons.flags;
	params.polyCount = polygons.npolys;
	params.nvp = polygons.nvp;
	params.walkableHeight = WalkableHeight * CellHeight;
	params.walkableClimb = WalkableClimb * CellHeight;
	params.walkableRadius = ground.agentRadius;
	std::copy_n(polygons.bmin, 3, params.bmin);
	std::copy_n(polygons.bmax, 3, params.bmax);
	params.cs = CellSize;
	params.ch = CellHeight;
	params.buildBvTree = true;
	unsigned char *data = nullptr;
	int size = 0;
	if (!dtCreateNavMeshData(&params, &data, &size))
		return; // nowhere to walk
	mMesh.reset(dtAllocNavMesh());
	mMesh->init(data, size, DT_TILE_FREE_DATA);
	mCrowd.reset(dtAllocCrowd());
	mCrowd->init(MostWalkers, ground.agentRadius, mMesh.get());
}

NavWorld::Footing NavWorld::FootingNear(Vec3 place) const
{
	Footing footing;
	const Vec3 around(2, 4, 2);
	mCrowd->getNavMeshQuery()->findNearestPoly(
		&place.x, &around.x, mCrowd->getFilter(0), &footing.polygon, &footing.place.x);
	return footing;
}

void NavWorld::Enter(NavAgent &agent)
{
	dtCrowdAgentParams params{};
	params.radius = agent.radius;
	params.height = WalkableHeight * CellHeight;
	params.maxAcceleration = agent.acceleration;
	params.maxSpeed = agent.speed;
	params.collisionQueryRange = agent.radius * 12;
	params.pathOptimizationRange = agent.radius * 30;
	params.separationWeight = 2;
	params.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OBSTACLE_AVOIDANCE | DT_CROWD_SEPARATION |
						 DT_CROWD_OPTIMIZE_VIS | DT_CROWD_OPTIMIZE_TOPO;
	const Footing footing = FootingNear(agent.GetObject().Position());
	if (!footing.polygon)
		return;
	agent.mNumber = mCrowd->addAgent(&footing.place.x, &params);
	agent.mLift = agent.GetObject().Position().y - footing.place.y;
	agent.isAsked = false;
}

void NavWorld::Ask(NavAgent &agent)
{
	agent.isAsked = true;
	if (const Footing footing = FootingNear(agent.mDestination); footing.polygon)
		mCrowd->requestMoveTarget(agent.mNumber, footing.polygon, &footing.place.x);
}

void NavWorld::Show(NavAgent &agent)
{
	const dtCrowdAgent *walker = agent.mNumber >= 0 ? mCrowd->getAgent(agent.mNumber) : nullptr;
	if (!walker)
		return;
	agent.GetObject().SetPosition({walker->npos[0], walker->npos[1] + agent.mLift, walker->npos[2]});
	const Vec3 way(walker->vel[0], 0, walker->vel[2]);
	if (glm::length(way) > 0.1f)
		agent.GetObject().SetForward(way);
	if (walker->targetState == DT_CROWDAGENT_TARGET_VALID)
		agent.mRemaining = WayOf(*walker);
}

float NavWorld::WayOf(const dtCrowdAgent &walker) const
{
	constexpr int most = 64;
	Vec3 corners[most];
	int count = 0;
	mCrowd->getNavMeshQuery()->findStraightPath(walker.npos, walker.corridor.getTarget(), walker.corridor.getPath(),
		walker.corridor.getPathCount(), &corners[0].x, nullptr, nullptr, &count, most);
	float way = 0;
	for (int i = 1; i < count; i++)
		way += glm::distance(corners[i - 1], corners[i]);
	return way;
}
