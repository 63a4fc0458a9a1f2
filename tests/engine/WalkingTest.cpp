#include "engine/World.h"
#include "engine/input/Collider.h"
#include "engine/walking/NavAgent.h"
#include "support/Player.h"

#include <gtest/gtest.h>

namespace {

struct Walking : testing::Test {
	Walking()
	{
		MakeBox({0, -1, 0}, {30, 2, 20});
		walker.SetLocalPosition({-8, 1, 0});
	}
	~Walking() override { World::End(); }

	static Object &MakeBox(Vec3 position, Vec3 size)
	{
		Object &object = NewObject("box");
		object.SetLocalPosition(position);
		object.Add<BoxCollider>().SetSize(size);
		return object;
	}
	// Returns how near the walker comes to a place on his way to another.
	float NearestTo(Vec3 place, Vec3 destination)
	{
		float nearest = 1e9f;
		agent.SetDestination(destination);
		EXPECT_TRUE(player.PassUntil([&] {
			nearest = std::min(nearest, glm::distance(walker.Position(), place));
			return agent.RemainingDistance() < 0.1f;
		}));
		return nearest;
	}

	Player player;
	Object &walker = NewObject("walker");
	NavAgent &agent = walker.Add<NavAgent>();
};

TEST_F(Walking, GoesRoundWallsAndWhoStandsThere)
{
	MakeBox({0, 1, 2}, {1, 2, 14});
	NearestTo({}, {8, 0, 0});
	EXPECT_NEAR(walker.Position().x, 8, 0.3f);
	EXPECT_NEAR(walker.Position().y, 1, 0.15f) << "as high above the ground as at first";

	Object &friendly = NewObject("friend");
	friendly.SetLocalPosition({6, 1, -6});
	NavObstacle &obstacle = friendly.Add<NavObstacle>();
	obstacle.radius = 1;
	NearestTo({}, {10, 0, -6});
	EXPECT_GT(NearestTo(friendly.Position(), {2, 0, -6}), 1.2f);
	obstacle.SetEnabled(false);
	EXPECT_LT(NearestTo(friendly.Position(), {10, 0, -6}), 0.5f);
}

TEST_F(Walking, StopsBeforeAPlaceThatCannotBeReached)
{
	for (const float side : {-2.f, 2.f}) {
		MakeBox({6 + side, 1, 0}, {0.5f, 2, 5});
		MakeBox({6, 1, side}, {5, 2, 0.5f});
	}
	agent.SetDestination({6, 0, 0});
	player.Pass(8);
	EXPECT_GT(glm::distance(walker.Position(), {6, 1, 0}), 2);
	EXPECT_LT(glm::distance(walker.Position(), {6, 1, 0}), 5);
}

}
