#include "engine/World.h"
#include "engine/input/Collider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCast.h"
#include "engine/physics/WheelCollider.h"
#include "support/Player.h"

#include <gtest/gtest.h>

namespace {

// Bodies that fall, drive and push, on a floor whose top lies at 0.
struct Bodies : testing::Test {
	Bodies() { MakeBox("floor", {0, -1, 0}, {400, 2, 400}); }
	~Bodies() override { World::End(); }

	static Object &MakeBox(const char *name, Vec3 position, Vec3 size)
	{
		Object &object = NewObject(name);
		object.SetLocalPosition(position);
		object.Add<BoxCollider>().SetSize(size);
		return object;
	}

	Player player;
};

TEST_F(Bodies, FallAndLieOnWhatIsBelow)
{
	Object &table = MakeBox("table", {0, 2, 0}, {2, 1, 2});
	Object &box = MakeBox("box", {0, 6, 0}, {1, 1, 1});
	RigidBody &body = box.Add<RigidBody>();
	body.SetCentreOfMass({0, -0.2f, 0});
	player.Pass(3);
	EXPECT_NEAR(box.Position().y, 3, 0.05f);
	table.SetLocalPosition({9, 2, 0});
	player.Pass(3);
	EXPECT_NEAR(box.Position().y, 0.5f, 0.05f) << "the table was pulled away";

	box.SetPosition({0, 5, 0});
	body.SetVelocity({0, 0, 0});
	player.Pass(0.2f);
	EXPECT_NEAR(box.Position().y, 4.8f, 0.1f) << "lifted by hand, it falls from there";
	body.SetEnabled(false);
	const Vec3 hanging = box.Position();
	player.Pass(1);
	EXPECT_EQ(box.Position(), hanging);
}

TEST_F(Bodies, DriveOnWheels)
{
	Object &car = NewObject("car");
	car.SetLocalPosition({0, 1, 0});
	Object &hull = MakeBox("hull", {0, 0.4f, 0}, {2, 0.6f, 4});
	hull.SetParent(car);
	std::vector<WheelCollider *> wheels;
	for (const Vec3 place : {Vec3(-1, 0, 1.4f), Vec3(1, 0, 1.4f), Vec3(-1, 0, -1.4f), Vec3(1, 0, -1.4f)}) {
		Object &wheel = NewObject("wheel");
		wheel.SetParent(car);
		wheel.SetLocalPosition(place);
		wheels.push_back(&wheel.Add<WheelCollider>());
	}
	car.Add<RigidBody>().mass = 1500;
	player.Pass(2);
	EXPECT_NEAR(car.Position().y, 0.75f, 0.1f) << "it stands on its springs";
	EXPECT_TRUE(wheels[0]->IsGrounded());
	EXPECT_NEAR(wheels[0]->GroundPoint().y, 0, 0.01f);

	for (WheelCollider *wheel : wheels)
		wheel->motorTorque = 1000;
	player.Pass(2);
	EXPECT_GT(car.Position().z, 5) << "forward";
	EXPECT_NEAR(car.Position().x, 0, 0.1f);
	wheels[0]->steerAngle = wheels[1]->steerAngle = 10;
	player.Pass(1);
	EXPECT_GT(car.Forward().x, 0.1f) << "to the right";
	for (WheelCollider *wheel : wheels)
		wheel->brakeTorque = 3000;
	player.Pass(4);
	EXPECT_LT(glm::length(car.Get<RigidBody>()->Velocity() * Vec3(1, 0, 1)), 0.1f);
	EXPECT_GT(car.Up().y, 0.99f);
}

TEST_F(Bodies, ACharacterSlidesAlongAWall)
{
	MakeBox("wall", {3, 1, 0}, {1, 2, 40});
	Object &man = NewObject("man");
	man.SetLocalPosition({0, 1.1f, 0});
	CharacterController &legs = man.Add<CharacterController>();
	for (int i = 0; i < 100; i++)
		legs.Move({0.05f, -0.02f, 0.05f});
	EXPECT_NEAR(man.Position().x, 2, 0.1f);
	EXPECT_GT(man.Position().z, 3);
	EXPECT_NEAR(man.Position().y, 1, 0.1f) << "not into the floor";
}

TEST_F(Bodies, AWideThingMeetsWhatARayPasses)
{
	MakeBox("post", {1, 1, 10}, {1, 2, 1});
	const Ray ahead{{0, 3.5f, 0}, {0, 0, 1}};
	EXPECT_FALSE(CastSphere(ahead, 1, AllLayers, 30));
	const std::optional<SphereHit> hit = CastSphere({{0, 1.5f, 0}, {0, 0, 1}}, 1, AllLayers, 30);
	ASSERT_TRUE(hit);
	EXPECT_EQ(hit->collider->GetObject().Name(), "post");
	EXPECT_NEAR(hit->point.x, 0.5f, 0.05f);
	EXPECT_GT(hit->distance, 8);
	EXPECT_LT(hit->normal.z, -0.5f);
	EXPECT_FALSE(CastSphere({{0, 1.5f, 0}, {0, 0, 1}}, 1, MaskOf({"Brick"}), 30));
}

}
