#include "login/CurrentBattle.h"
#include "sandbox/touch/TapwellScreenTouch.h"
#include "sandbox/touch/VirtualJoystick.h"
#include "support/Player.h"
#include "support/Scene.h"

#include <gtest/gtest.h>

#include <utility>

namespace {

// The whole screen is a button, with a stick in its lower left corner.
struct ScreenTouch : testing::Test {
	ScreenTouch()
	{
		MakeScene("object Button\n\tTapwellScreenTouch\n");
		MakeScreen(R"(
	InputManager
	object Base
		position = -468 -220 0
		object Stick
			VirtualJoystick
				mInputManager = /
			SphereCollider
				radius = 20
)");
		button = player.Find("Button").Get<TapwellScreenTouch>();
		const std::pair<TapwellScreenTouch::Event *, const char *> events[] = {
			{&TapwellScreenTouch::On_ScreenTouchDown, "down "}, {&TapwellScreenTouch::On_ScreenTouchPress, "press "},
			{&TapwellScreenTouch::On_ScreenTouchUp, "up "}, {&TapwellScreenTouch::On_ScreenSimpleTapDown, "tap "}};
		for (auto [event, name] : events)
			event->Add([this, name = name](const Gesture &) { said += name; });
		InputManager &manager = *player.Find("Root").Get<InputManager>();
		manager.mJoystickMoveEvent.Add([this](const Joystick &joystick) { stick = joystick; });
		manager.mJoystickEndEvent.Add([this](const Joystick &joystick) { stick = joystick; });
		player.Pass(0.04f);
	}
	~ScreenTouch() override { World::End(); }

	std::string Said() { return std::exchange(said, {}); }

	Player player;
	Ref<TapwellScreenTouch> button;
	std::string said;
	Joystick stick;
	const Vec2 free{800, 400}, besideKnob{100 + 35, 100};
};

TEST_F(ScreenTouch, IsPressedFromTheSecondFrameOn)
{
	player.Press(free);
	player.Pass(0.1f);
	player.Release();
	EXPECT_EQ(Said().substr(0, 16), "down press press");
	EXPECT_EQ(button->State(), ButtonState::None);
	button->isActivated = false;
	player.Click(free);
	EXPECT_EQ(Said(), "");
}

TEST_F(ScreenTouch, LeavesTheSticksTheirTouches)
{
	player.Click(besideKnob);
	EXPECT_EQ(Said(), "tap ");
	currentBattle->isGuidePending = true;
	player.Pass(0.5f); // so that it is no double tap
	player.Click(besideKnob);
	EXPECT_EQ(Said(), "down tap up ") << "in the first battle the player is led by the hand";
}

TEST_F(ScreenTouch, AFingerMaySlideInOrOutWhereThatIsAllowed)
{
	button->SetOffset({300, 0}); // the left of the screen is free now
	const Vec2 outside{250, 500};
	for (const bool isAllowed : {false, true}) {
		button->isSwipeIn = button->isSwipeOut = isAllowed;
		player.Press(outside);
		player.MoveTo(free);
		player.Pass(0.1f);
		EXPECT_EQ(Said().starts_with("down press "), isAllowed);
		player.Release();
		Said();
		player.Press(free);
		player.Pass(0.1f);
		player.MoveTo(outside);
		Said();
		player.Pass(0.1f);
		EXPECT_EQ(Said().starts_with("press "), isAllowed);
		player.Release();
		EXPECT_EQ(Said().ends_with("up "), isAllowed);
	}
}

TEST_F(ScreenTouch, SendsItsMessagesToAnObject)
{
	MakeScene(R"(
object Tank
	InputManager
	object Gun
	object Trigger
		TapwellScreenTouch
			useBroadcast = yes
			receiverObject = Gun
			messageMode = SendMessageUpwards
			useSpecificalMethod = yes
			downMethodName = OnFire
)");
	int shots = 0;
	player.Find("Tank").Get<InputManager>()->mFireEvent.Add([&shots] { shots++; });
	DestroyNow(Ref<Component>(button));
	player.Pass(0.04f);
	player.Click(free);
	EXPECT_EQ(shots, 1) << "nobody has an operation for the other messages";
	EXPECT_EQ(Said(), "");
}

TEST_F(ScreenTouch, TheKnobFollowsAsFarAsItsRadiusAndSpringsBack)
{
	player.Press({100, 100});
	player.MoveTo({180, 100}, 1);
	player.MoveTo({300, 100});
	const Object &knob = player.Find("Stick");
	EXPECT_EQ(knob.LocalPosition(), Vec3(50, 0, 0));
	EXPECT_EQ(stick.name, "Stick");
	EXPECT_EQ(stick.axis, Vec2(1, 0));
	player.Release();
	EXPECT_EQ(knob.LocalPosition(), Vec3(0, 0, 0));
	EXPECT_EQ(stick.axis, Vec2(0, 0));
}

}
