#include "engine/motion/ParticleSystem.h"
#include "sandbox/tank/BoundsOctree.h"
#include "sandbox/tank/Brick.h"
#include "sandbox/tank/BrickContact.h"
#include "sandbox/tank/OfflineSector.h"
#include "sandbox/tank/OfflineTankBullet.h"
#include "support/Toy.h"

namespace {

TEST(BrickRules, SticksPointInWholeDegrees)
{
	struct Case {
		Vec2 stick;
		Vec3 way;
	};
	const float along44 = std::cos(glm::radians(44.f)), aside44 = std::sin(glm::radians(44.f));
	for (const auto &[stick, way] : {Case{{0, -1}, {0, 0, -1}}, Case{{-1, 0}, {-1, 0, 0}}, Case{{0.1f, 0}, {1, 0, 0}},
			 Case{{std::cos(glm::radians(44.9f)), std::sin(glm::radians(44.9f))}, {along44, 0, aside44}},
			 Case{{std::cos(glm::radians(44.9f)), -std::sin(glm::radians(44.9f))}, {along44, 0, -aside44}}})
		EXPECT_LT(glm::distance(bricks::HeadingOf(stick) * Vec3(1, 0, 0), way), 1e-4f) << stick.x << " " << stick.y;
}

TEST(BrickRules, WhatIsTooNearIsPushedOutOverTheGround)
{
	EXPECT_EQ(bricks::PushOut({0.75f, 2, 0}, {0, 0, 0}, 1), Vec3(1, 2, 0));
	EXPECT_EQ(bricks::PushOut({0.25f, 2, 0}, {0, 0, 0}, 1), Vec3(0.5f, 2, 0)) << "never by more than it is away";
	EXPECT_EQ(bricks::PushOut({2, 0, 0}, {0, 0, 0}, 1), Vec3(2, 0, 0));
	EXPECT_EQ(bricks::PushOut({0, 3, 0}, {0, 0, 0}, 1), Vec3(0, 3, 0));
}

TEST(Octree, FindsWhatHasMovedAndGrowsWithTheWorld)
{
	BoundsOctree<int> tree(15, Vec3(0), 1, 0.1f);
	for (int i = 0; i < 100; i++)
		tree.Add(i, {{i * 3.f, 0, -i * 2.f}, {1, 1, 1}});
	EXPECT_EQ(tree.Touching({{150, 0, -100}, {4, 4, 4}}), std::vector{50});
	EXPECT_TRUE(tree.Remove(50));
	EXPECT_FALSE(tree.Remove(50));
	tree.Add(50, {{-40, 9, 0}, {1, 1, 1}});
	EXPECT_TRUE(tree.Touching({{150, 0, -100}, {4, 4, 4}}).empty());
	EXPECT_EQ(tree.Touching({{-40, 8.2f, 0}, {1, 1, 1}}), std::vector{50});
	EXPECT_EQ(tree.Count(), 100);
}

class Sandbox : public Toy {
protected:
	Sandbox() : Toy("Sandbox") {}

	void PushStick(const char *stick, Vec2 by)
	{
		player.Press(player.PlaceOf(stick));
		player.MoveTo(player.PlaceOf(stick) + by);
	}
	Ref<Object> Flying() const
	{
		const OfflineTankBullet *shell =
			static_cast<OfflineTankBullet *>(FindAnyComponent(OfflineTankBullet::StaticDescription()));
		return shell ? &shell->GetObject() : nullptr;
	}

	Object &tank = player.Find("Tank"), &turret = player.Find("Tank/Turret");
};

TEST_F(Sandbox, TheTankDrivesUpToTheBricksAndStopsWhenTheStickIsLetGo)
{
	const Vec3 start = tank.Position();
	PushStick("Joystick_Move", {60, 0});
	player.Pass(1);
	EXPECT_NEAR(tank.Position().x, start.x + 4, 0.6f);
	Save("sandbox");
	player.Pass(6);
	EXPECT_NEAR(tank.Position().x, 3 - 0.74f, 0.1f) << "before a brick";
	player.Release();
	player.Pass(0.1f);
	const Vec3 stopped = tank.Position();
	PushStick("Joystick_Attack", {0, 60});
	player.Pass(0.2f);
	EXPECT_EQ(tank.Position(), stopped);
	EXPECT_LT(glm::distance(turret.Right(), {0, 0, 1}), 0.02f);
}

TEST_F(Sandbox, AShellBouncesOnceAndBursts)
{
	EXPECT_FALSE(Flying());
	PushStick("Joystick_Attack", {60, 0});
	player.Pass(0.1f);
	player.Release();
	ASSERT_TRUE(player.PassUntil([&] { return bool(Flying()); }, 0.2f));
	const Ref<Object> shell = Flying();
	EXPECT_GT(shell->Right().x, 0.99f);
	ASSERT_TRUE(player.PassUntil([&] { return shell->Right().x < -0.99f; }, 3)) << "back from the brick ahead";
	EXPECT_NEAR(shell->Position().x, 2.7f, 0.4f);
	ASSERT_TRUE(player.PassUntil([&] { return !shell; }, 3)) << "at the wall behind";
	EXPECT_TRUE(player.Sees("Bomb"));
	player.Pass(1.2f);
	EXPECT_FALSE(player.Sees("Bomb"));
	EXPECT_FALSE(Flying());
}

TEST_F(Sandbox, AWallOfSeveralBricksIsFlat)
{
	for (float x = -3; x < 3; x += 0.13f) {
		const Ref<Object> shell = Copy(player.Find("Sandbox").Find("Shell"));
		shell->Get<OfflineTankBullet>()->EmitBullet(bricks::HeadingOf({0, 1}), {x, 1, 3.2f});
		shell->SetActive(true);
		ASSERT_TRUE(player.PassUntil([&] { return shell->Right().z < 0.9f; }, 1)) << x;
		EXPECT_LT(shell->Right().z, -0.99f) << x;
		DestroyNow(shell);
	}
}

TEST_F(Sandbox, TheTurretHasFiftyFansOfPeas)
{
	int most = 0;
	std::vector<Ref<Object>> peas;
	auto count = [&] {
		peas.clear();
		World::ForEachTop([&](const Object &top) {
			for (const Ref<OfflineSectorBullet> &pea : top.GetAllBelow<OfflineSectorBullet>())
				peas.emplace_back(pea->GetObject());
		});
		return int(peas.size());
	};
	for (int second = 0; second < 20; second++) {
		player.Pass(1);
		most = std::max(most, count());
	}
	EXPECT_GE(most, 3);
	EXPECT_LE(most, 9) << "they end outside the screen";
	player.Pass(40);
	EXPECT_EQ(count(), 0) << "none is left";
}

}
