#include "engine/input/Cast.h"
#include "engine/World.h"
#include "engine/input/Collider.h"

#include <gtest/gtest.h>

namespace {

struct Casts : testing::Test {
	void TearDown() override { World::End(); }

	static Object &Make(const char *name, Vec3 position, const char *layer = "Default")
	{
		Object &object = NewObject(name);
		object.SetLocalPosition(position);
		object.SetLayer(LayerOf(layer));
		return object;
	}
	static std::string Names(const Ray &ray, LayerMask layers = AllLayers)
	{
		std::string names;
		for (const Hit &hit : CastRayThrough(ray, layers))
			names += hit.object->Name() + " ";
		return names;
	}
};

// A ray straight down onto the board, as the board's camera looks.
const Ray Down{{5, 20, 5}, {0, -1, 0}};

TEST_F(Casts, MeetWhatLiesUnderTheFingerNearestFirst)
{
	Make("block", {5, 0, 5}).Add<BoxCollider>();
	Make("neighbour", {6.1f, 0, 5}).Add<BoxCollider>();
	Make("bubble", {5.3f, 3, 5}, "Bubble").Add<SphereCollider>();
	EXPECT_EQ(Names(Down), "bubble block ");
	EXPECT_EQ(Names(Down, MaskOf({"Default"})), "block ");

	const std::optional<Hit> hit = CastRay(Down, MaskOf({"Default", "Bubble"}), 50);
	ASSERT_TRUE(hit);
	EXPECT_EQ(hit->object->Name(), "bubble");
	EXPECT_NEAR(hit->point.y, 3.4f, 1e-4f) << "where the sphere is met, aside of its middle";
	EXPECT_NEAR(hit->distance, 16.6f, 1e-4f);
	EXPECT_FALSE(CastRay(Down, AllLayers, 16));
}

TEST_F(Casts, SeeThePlacementsOfThisMoment)
{
	Object &parent = Make("parent", {0, 0, 0});
	Object &block = Make("block", {5, 0, 5});
	block.SetParent(parent);
	BoxCollider &box = block.Add<BoxCollider>();
	EXPECT_EQ(Names(Down), "block ");

	parent.SetLocalPosition({1, 0, 0});
	EXPECT_EQ(Names(Down), "") << "moved with its parent";
	box.SetSize({3, 1, 1});
	EXPECT_EQ(Names(Down), "block ") << "wider";
	parent.SetLocalAngles({0, 90, 0});
	EXPECT_EQ(Names(Down), "");
	parent.SetLocalAngles({0, 0, 0});
	box.SetCentre({3, 0, 0});
	EXPECT_EQ(Names(Down), "");
	box.SetCentre({0, 0, 0});
	box.SetEnabled(false);
	EXPECT_EQ(Names(Down), "");
	box.SetEnabled(true);
	parent.SetActive(false);
	EXPECT_EQ(Names(Down), "");
	parent.SetActive(true);
	EXPECT_EQ(Names(Down), "block ");
	DestroyNow(Ref<Component>(box));
	EXPECT_EQ(Names(Down), "");
}

TEST_F(Casts, FindWhatABallTouches)
{
	Object &turned = Make("wall", {0, 0, 0}, "Brick");
	turned.SetLocalAngles({0, 45, 0});
	BoxCollider &wall = turned.Add<BoxCollider>();
	Make("post", {5, 0, 0}, "Brick").Add<SphereCollider>();
	Make("grass", {0, 0, 0}).Add<BoxCollider>();
	auto touched = [](Vec3 middle) {
		std::string names;
		for (const Ref<Collider> &collider : OverlapSphere(middle, 0.5f, MaskOf({"Brick"})))
			names += collider->GetObject().Name() + " ";
		return names;
	};
	EXPECT_EQ(touched({1.15f, 0, 0}), "wall ") << "its corner, half a diagonal away";
	EXPECT_EQ(touched({0.7f, 0, 0.7f}), "wall ") << "its side";
	EXPECT_EQ(touched({0.75f, 0, 0.75f}), "");
	EXPECT_EQ(touched({5, 0, 0.99f}), "post ");
	EXPECT_NEAR(wall.Nearest({3, 0, 0}).x, std::sqrt(0.5f), 1e-4f);
	EXPECT_EQ(wall.Nearest({0.1f, 0.2f, 0}), Vec3(0.1f, 0.2f, 0)) << "within it";
}

}
