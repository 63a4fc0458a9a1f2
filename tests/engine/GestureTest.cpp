#include "engine/input/Gestures.h"
#include "engine/input/Touches.h"
#include "engine/ui/Button.h"
#include "engine/ui/TouchCamera.h"
#include "support/Player.h"
#include "support/Scene.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <utility>

namespace {

// A board with a button over a block, seen by its own camera, and one button of the screens.
struct GestureTest : testing::Test {
	GestureTest()
	{
		MakeScene(R"(
object BoardCamera
	position = 0 20 0
	rotation = 90 0 0
	Camera
		layers = [Default, PlayerUI]
		depth = -1
	TouchCamera
		layers = PlayerUI
		keepsTouches = no
object Timer
	layer = PlayerUI
	position = 0 1 0
	rotation = 90 0 0
	WorldText
		text = "Speed up"
	Button
)");
		MakeScreen(R"(
	object Settings
		position = -500 0 0
		Widget
			size = 60 60
		Button
)");
		const std::pair<Gestures::List *, const char *> lists[] = {{&Gestures::onTouchStart, "start"},
			{&Gestures::onTouchUp, "up"}, {&Gestures::onSimpleTap, "tap"}, {&Gestures::onDoubleTap, "double"},
			{&Gestures::onSwipeStart, "swipe"}, {&Gestures::onSwipe, "-"}, {&Gestures::onSwipeEnd, "swiped"},
			{&Gestures::onPinchIn, "in"}, {&Gestures::onPinchOut, "out"}, {&Gestures::onPinchEnd, "pinched"},
			{&Gestures::onTouchOverUI, "ui"}};
		for (auto [list, name] : lists)
			list->Add([this, name = name](const Gesture &gesture) {
				said += std::string(name) + " ";
				last = gesture;
			});
		for (const char *path : {"Timer", "Settings"})
			player.Find(path).Get<Button>()->onClick.Add([this, path] { said += std::string(path) + " "; });
	}
	~GestureTest() override { World::End(); }

	std::string Said() { return std::exchange(said, {}); }

	Player player;
	std::string said;
	Gesture last;
	const Vec2 free{568, 100};
};

TEST_F(GestureTest, TapsAndSwipes)
{
	player.Click(free);
	player.Click(free + Vec2(5, 0));
	player.Click(free);
	EXPECT_EQ(Said(), "start tap up start double up start tap up ");
	player.Pass(0.5f);
	player.Click(free);
	EXPECT_EQ(Said(), "start tap up ") << "too late for a double tap";

	player.Press(free);
	player.MoveTo(free + Vec2(8, 0), 1);
	EXPECT_EQ(Said(), "start ");
	player.MoveTo(free + Vec2(20, 0), 1);
	EXPECT_EQ(Said(), "swipe - ");
	EXPECT_EQ(last.startPosition, free);
	EXPECT_EQ(last.position, free + Vec2(20, 0));
	// The finger still moves when it is lifted: the end event tells the last step, so that the board can glide on.
	Input::Touch(TouchPhase::Moved, free + Vec2(30, 0));
	Input::Touch(TouchPhase::Ended, free + Vec2(40, 0));
	player.Pass(0.03f);
	EXPECT_EQ(Said(), "swiped up ");
	EXPECT_EQ(last.position, free + Vec2(40, 0));

	Input::Touch(TouchPhase::Began, free);
	Input::Touch(TouchPhase::Ended, free + Vec2(0, 50));
	player.Pass(0.03f);
	EXPECT_EQ(Said(), "start swipe swiped up ") << "a flick within one frame is no tap";
}

TEST_F(GestureTest, TwoFingersPinch)
{
	player.Press(free);
	player.MoveTo(free + Vec2(30, 0), 1);
	Input::Touch(TouchPhase::Began, free + Vec2(130, 0), 1);
	player.Pass(0.03f);
	EXPECT_EQ(Said(), "start swipe - start swiped ");
	EXPECT_EQ(Input::Touches().size(), 2u);
	Input::Touch(TouchPhase::Moved, free + Vec2(100, 0), 1);
	player.Pass(0.03f);
	EXPECT_EQ(Said(), "in ");
	EXPECT_EQ(last.deltaPinch, 30);
	EXPECT_EQ(last.touchCount, 2);
	EXPECT_EQ(last.twoFingerDistance, 70);
	Input::Touch(TouchPhase::Ended, free + Vec2(150, 0), 1);
	player.Pass(0.03f);
	EXPECT_EQ(Said(), "out pinched up ");
	player.MoveTo(free, 1);
	player.Release();
	EXPECT_EQ(Said(), "up ") << "the finger that stays does nothing more";
}

TEST_F(GestureTest, WidgetsKeepTheirTouchesAndButtonsOfTheBoardShareThem)
{
	player.Click("Settings");
	EXPECT_EQ(Said(), "ui Settings ");
	player.Click("Timer");
	EXPECT_EQ(Said(), "start Timer tap up ");
	player.Find("Settings").SetLocalPosition({0, 0, 0});
	player.Click(Vec2(568, 320));
	EXPECT_EQ(Said(), "ui ") << "a double click is meant for what was there before";
	for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
		Input::Touch(phase, Vec2(568, 320));
	World::Frame(2);
	EXPECT_EQ(Said(), "ui ") << "while a frame takes long nobody sees what has come";
	player.Pass(0.5f);
	player.Click(Vec2(568, 320));
	EXPECT_EQ(Said(), "ui Settings ") << "it covers the button of the board";

	player.Find("Root/Camera").Get<TouchCamera>()->SetEnabled(false);
	player.Pass(0.5f);
	player.Click(Vec2(568, 320));
	player.Click(free);
	EXPECT_EQ(Said(), "Timer ") << "no gestures either";
	player.Find("Root/Camera").SetActive(false);
	player.Click(free);
	EXPECT_EQ(Said(), "start tap up ") << "a camera that is not there forbids nothing";
}

TEST_F(GestureTest, LosingTheFocusEndsEverythingWithoutATap)
{
	player.Press(free);
	Input::LoseFocus();
	EXPECT_EQ(Said(), "start ");
	player.Release();
	player.Press(free);
	player.MoveTo(free + Vec2(30, 0), 1);
	Input::LoseFocus();
	EXPECT_EQ(Said(), "start swipe - swiped ");
	player.Press(player.PlaceOf("Settings"));
	Input::LoseFocus();
	player.Release();
	EXPECT_EQ(Said(), "ui ");
	EXPECT_FALSE(Input::IsTouching());
}

TEST_F(GestureTest, AListenerThatFailsKeepsNothingElseBack)
{
	auto fail = [](const auto &) { throw std::runtime_error("on purpose"); };
	Gestures::onTouchStart.Add(fail);
	Gestures::onSwipeStart.Add(fail);
	Input::onTouch.Add(fail);
	Input::Touch(TouchPhase::Began, free);
	Input::Touch(TouchPhase::Ended, free + Vec2(0, 50));
	player.Pass(0.03f);
	EXPECT_EQ(Said(), "start swipe swiped up ");
	EXPECT_FALSE(Input::IsTouching());
}

TEST_F(GestureTest, MouseAndBackKey)
{
	Input::Pointer(free);
	Input::Wheel(1);
	player.Pass(0.03f);
	EXPECT_FLOAT_EQ(Input::WheelAxis(), 0.1f);
	Input::Pointer(player.PlaceOf("Settings"));
	Input::Wheel(1);
	player.Pass(0.03f);
	EXPECT_EQ(Input::WheelAxis(), 0) << "the board does not zoom under a widget";

	Input::BackKey(true);
	Input::BackKey(false);
	player.Pass(0.03f);
	EXPECT_TRUE(Input::IsBackKeyHeld()) << "however short";
	player.Pass(0.03f);
	EXPECT_FALSE(Input::IsBackKeyHeld());
}

TEST_F(GestureTest, FingersAndKeysThatRest)
{
	int frames = 0;
	Gestures::onTouchDown.Add([&frames](const Gesture &) { frames++; });
	player.Press(free);
	player.Pass(0.1f);
	const int held = frames;
	EXPECT_GE(held, 3);
	player.Release();
	player.Pass(0.1f);
	EXPECT_EQ(frames, held);

	Input::Hold('d', true);
	Input::Hold('w', true);
	Input::Hold('w', false);
	player.Pass(0.03f);
	EXPECT_EQ(Input::KeyAxes(), Vec2(1, 1)) << "a short touch of a key counts for a frame";
	player.Pass(0.03f);
	EXPECT_EQ(Input::KeyAxes(), Vec2(1, 0));
	Input::LoseFocus();
	player.Pass(0.03f);
	EXPECT_EQ(Input::KeyAxes(), Vec2(0, 0)) << "nobody would hear that it is let go";
}

}
