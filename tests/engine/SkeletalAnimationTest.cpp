#include "engine/motion/SkeletalAnimation.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "engine/draw/Pixels.h"
#include "support/Scene.h"

#include <gtest/gtest.h>

class SkeletalAnimationTest : public testing::Test {
protected:
	void SetUp() override
	{
		Texture::SetSource([](std::string_view name) {
			return Texture::FromPixels(std::string(name), {2, 2, std::vector<std::uint32_t>(4, ~0u)});
		});
		AnimationClips::SetSource([](std::string_view) {
			return "clip stand\n\tbody scale 0:1 0.4:2\n"
				   "clip eat\n\tbody/head rotation straight 0:0 0.4:40\n"
				   "clip show\n\tbody/head position 0:0,5 0.2:0,9\n";
		});
		figure = MakeScene(R"(
object worker
	position = 0 0 1
	SkeletalAnimation
		clips = worker
		animation = stand
	object body
		FigurePart
			texture = body
		object head
			position = 0 1 0
			FigurePart
				texture = head
				pivot = 0.5 0
	object shadow
)");
		animation = figure->Get<SkeletalAnimation>();
		body = figure->Find("body");
		head = figure->Find("body/head");
		animation->AddCompletionHandler([this] { completed++; });
	}
	void TearDown() override
	{
		World::End();
		Texture::SetSource(nullptr);
		AnimationClips::SetSource(nullptr);
	}
	static void Pass(int tenths)
	{
		for (int i = 0; i < tenths; i++)
			World::Frame(0.1f);
	}

	Ref<Object> figure, body, head;
	Ref<SkeletalAnimation> animation;
	int completed = 0;
};

TEST_F(SkeletalAnimationTest, PlaysLoopsAndTellsWhenARoundIsOver)
{
	Pass(6);
	EXPECT_FLOAT_EQ(body->LocalScale().x, 1.5f);
	EXPECT_EQ(completed, 1);
	animation->SetAnimation("eat", false);
	EXPECT_EQ(animation->Animation(), "eat");
	EXPECT_EQ(body->LocalScale().x, 1); // as it stands in the template
	Pass(10);
	EXPECT_FLOAT_EQ(head->LocalAngles().z, 40);
	EXPECT_EQ(completed, 2);
	animation->SetAnimation("fly", false);
	EXPECT_EQ(animation->Animation(), "eat");
}

TEST_F(SkeletalAnimationTest, PlaysOneAfterTheOther)
{
	animation->SetAnimation("eat", false);
	animation->AddAnimation("show", true, 0.25f);
	Pass(5);
	EXPECT_EQ(animation->Animation(), "eat");
	Pass(2);
	EXPECT_EQ(animation->Animation(), "show");
	EXPECT_EQ(head->LocalPosition(), Vec3(0, 5, 0));
	// A looping animation gives way to the next one at the end of a round.
	Pass(1);
	animation->AddAnimation("stand", true);
	EXPECT_EQ(animation->Animation(), "show");
	Pass(1);
	EXPECT_EQ(animation->Animation(), "stand");

	animation->ClearTracks();
	head->SetLocalPosition(Vec3(3));
	Pass(5);
	EXPECT_EQ(head->LocalPosition(), Vec3(3));
	animation->SetToSetupPose();
	EXPECT_EQ(head->LocalPosition(), Vec3(0, 1, 0));
	animation->AddAnimation("eat", true);
	EXPECT_EQ(animation->Animation(), "eat");
}

TEST_F(SkeletalAnimationTest, ACompletionHandlerMayPlaySomethingElse)
{
	animation->SetAnimation("show", false);
	animation->AddCompletionHandler([this] { animation->SetAnimation("stand", true); });
	animation->AddAnimation("eat", false);
	Pass(3);
	EXPECT_EQ(animation->Animation(), "stand");
	EXPECT_EQ(completed, 1);
}

TEST_F(SkeletalAnimationTest, IsDrawnAsAWhole)
{
	Camera &camera = NewObject("camera").Add<Camera>();
	EXPECT_EQ(animation->WorldSize(), Vec2(1, 2.5f)); // the body's half, and the head above it
	Camera::CollectAll();
	EXPECT_EQ(camera.Shown().Entries().size(), 2u);
	animation->SetEnabled(false);
	Camera::CollectAll();
	EXPECT_EQ(camera.Shown().Entries().size(), 0u);
}
