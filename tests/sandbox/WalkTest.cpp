#include "engine/MeshRenderer.h"
#include "engine/input/Touches.h"
#include "engine/walking/NavAgent.h"
#include "sandbox/walk/LevelEditor.h"
#include "support/Toy.h"

namespace {

class Walk : public Toy {
protected:
	Walk() : Toy("Walk") {}

	Object &gardener = player.Find("Gardener"), &companion = player.Find("Friend");
};

TEST_F(Walk, TheyGoWhereThePlayerClicksRoundTheOneWhoSleeps)
{
	EXPECT_FALSE(player.Sees("Mark"));
	const Vec2 place(568 + 64 * 3, 320 - 64 * 0.3f);
	player.Click(place);
	const Vec3 sleeper = player.Find("Sleeper").Position();
	float nearest = 1e9f;
	const Vec3 target = player.Find("Mark").Position();
	EXPECT_NEAR(target.x, 3, 0.05f);
	EXPECT_TRUE(player.PassUntil([&] {
		nearest = std::min(nearest, glm::distance(gardener.Position(), sleeper));
		if (std::abs(gardener.Position().x) < 0.1f)
			Save("walk");
		return glm::distance(gardener.Position() * Vec3(1, 0, 1), target * Vec3(1, 0, 1)) < 0.2f;
	}));
	EXPECT_GT(nearest, 0.75f);
	EXPECT_TRUE(player.PassUntil([&] { return companion.Get<NavObstacle>()->IsEnabled(); }, 5));
	EXPECT_FALSE(companion.Get<NavAgent>()->IsEnabled()) << "he stands, and others go round him";

	for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) // within one frame
		Input::Touch(phase, {568 - 64 * 5, 320 - 64 * 2});
	EXPECT_TRUE(player.PassUntil([&] { return companion.Position().x < -3; })) << "and goes on when he is asked";
}

TEST_F(Walk, KeysFlyTheBeeAndShadowsFollow)
{
	const Object &bee = player.Find("Bee");
	const Vec3 start = bee.Position();
	Input::Hold('a', true);
	player.Pass(0.5f);
	EXPECT_NEAR(bee.Position().x, start.x - 2, 0.2f);
	EXPECT_EQ(bee.Position().z, start.z);
	const Texture shadow = player.Find("Shadow").Get<MeshRenderer>()->material.texture;
	EXPECT_EQ(shadow.Width(), 568);
}

TEST_F(Walk, ALayoutIsMarkedAndClearedAgain)
{
	Object &layout = NewObject("Layout");
	for (const char *area : {"one", "two"})
		NewObject(area).SetParent(layout);
	NewObject("cell").SetParent(layout.Child(0));
	LevelEditor &editor = layout.Add<LevelEditor>();
	editor.AddNodes();
	editor.AddNodes();
	EXPECT_EQ(layout.Child(0).ChildCount(), 3) << "its cell, and its own mark twice";
	EXPECT_EQ(layout.Child(0).Child(0).ChildCount(), 2);
	EXPECT_EQ(layout.Child(1).ChildCount(), 2);
	editor.RemoveNodes();
	EXPECT_EQ(layout.Child(0).ChildCount(), 1);
	EXPECT_EQ(layout.Child(1).ChildCount(), 0);
}

}
