#include "engine/input/Touches.h"
#include "sandbox/car/GameCamera.h"
#include "sandbox/car/PlayerCarControl.h"
#include "sandbox/car/SimpleCarController.h"
#include "support/Toy.h"

namespace {

// The car on its course, on the straight in front of the player.
class Track : public Toy {
protected:
	Track() : Toy("Track") {}

	Object &car = player.Find("Phy_Player_1");
	SimpleCarController &controller = *car.Get<SimpleCarController>();
	Wheel &wheel = *player.Find("Phy_Player_1/RearLeft").Get<Wheel>();
};

TEST_F(Track, DrivesSteersAndLeavesTrailsOnTheLawn)
{
	player.Pass(3);
	Save("track");
	EXPECT_GT(controller.CurrentSpeed(), 15);
	EXPECT_EQ(wheel.Ground(), Wheel::OnRoad);
	EXPECT_FALSE(player.Sees("Phy_Player_1/RearLeft/LawnTrail"));

	const Vec3 ahead = car.Forward();
	Input::Hold('a', true);
	ASSERT_TRUE(player.PassUntil([&] { return wheel.Ground() == Wheel::OnLawn; }, 5));
	EXPECT_GT(glm::cross(car.Forward(), ahead).y, 0) << "to the left";
	player.Pass(0.04f);
	EXPECT_TRUE(player.Sees("Phy_Player_1/RearLeft/LawnTrail"));
	Input::Hold('a', false);
	car.SetPosition({-90, 1, 6});
	car.SetAngles({0, 90, 0});
	EXPECT_TRUE(player.PassUntil([&] { return player.Sees("Phy_Player_1/RearLeft/SandTrail"); }, 5));
	EXPECT_FALSE(player.Sees("Phy_Player_1/RearLeft/LawnTrail")) << "it was left behind";
	player.Pass(0.5f);
	player.SavePicture(testing::TempDir() + "/track_lawn.png");
	Input::Hold('a', true);
	Input::Hold('d', true);
	player.Pass(0.1f);
	EXPECT_TRUE(controller.IsBraking()) << "both keys back up";
}

TEST_F(Track, SkidsAtSpeed)
{
	DestroyNow(player.Find("Plants"));
	car.SetPosition({-160, 1, -95});
	car.SetAngles({0, 90, 0});
	ASSERT_TRUE(player.PassUntil([&] { return controller.CurrentSpeed() > 52; }, 12)) << controller.CurrentSpeed();
	EXPECT_FALSE(wheel.IsSkidding());
	Input::Hold('a', true);
	player.Pass(0.2f);
	EXPECT_FALSE(wheel.IsSkidding());
	EXPECT_TRUE(player.PassUntil([&] { return wheel.IsSkidding(); }, 1));
	player.Pass(0.3f);
	player.SavePicture(testing::TempDir() + "/track_skid.png");
	Input::Hold('a', false);
	EXPECT_TRUE(player.PassUntil([&] { return !wheel.IsSkidding(); }, 3));
}

TEST_F(Track, ShowsTheCarAlsoWhenItSpinsRound)
{
	DestroyNow(player.Find("Plants"));
	car.SetPosition({-160, 1, -95});
	car.SetAngles({0, 90, 0});
	ASSERT_TRUE(player.PassUntil([&] { return controller.CurrentSpeed() > 40; }, 12));
	car.SetAngles({0, -90, 0}); // the car slides on backwards
	const Camera &eye = *player.Find("Eye/Camera").Get<Camera>();
	auto isHidden = [&] {
		const Vec3 place = eye.WorldToViewport(car.Position());
		return std::min(place.x, place.y) < 0 || std::max(place.x, place.y) > 1;
	};
	EXPECT_FALSE(player.PassUntil(isHidden, 6));
}

TEST_F(Track, BacksUpWhenStuckAndTurnsOverFromItsRoof)
{
	car.SetPosition({0, 1, 116});
	car.SetAngles({0, 0, 0}); // towards the hedge
	player.Pass(1);
	const float atHedge = car.Position().z;
	EXPECT_TRUE(player.PassUntil([&] { return car.Position().z < atHedge - 2; }, 5));

	car.SetPosition({-40, 1.5f, -60});
	car.SetAngles({0, 90, 170});
	player.Pass(1);
	EXPECT_LT(car.Up().y, 0);
	EXPECT_TRUE(player.PassUntil([&] { return car.Up().y > 0.9f; }, 10));

	controller.BeDestroy();
	player.Pass(5);
	EXPECT_NEAR(controller.CurrentSpeed(), 0, 0.2f) << "wrecked, for good";
}

}
