#include "engine/Template.h"
#include "engine/World.h"
#include "engine/input/Gestures.h"
#include "engine/input/Touches.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "support/Player.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

// What the buttons of the test screen do.
class WidgetTestScreen : public Component {
public:
	std::vector<std::string> heard;
	void Hear(std::string what) { heard.push_back(what); }
	std::vector<std::string> Heard() { return std::exchange(heard, {}); }

	DESCRIBED(WidgetTestScreen, Component)
};
DESCRIBE(WidgetTestScreen, Hear)

class WidgetTest : public testing::Test {
protected:
	void SetUp() override
	{
		Copy(ReadTemplates(R"(
object Root
	layer = UI
	UIRoot
	WidgetTestScreen
	object Camera
		position = 0 0 -1000
		Camera
			orthographicSize = 1
			layers = UI
		TouchCamera
			layers = UI
	object Low
		Panel
		object Button
			position = 100 0 0
			Widget
				size = 200 60
			Button
				click = WidgetTestScreen.Hear("low")
			object Label
				Label
					text = Play
	object High
		Panel
			depth = 1
		object Button
			position = 160 0 0
			Widget
				size = 100 100
			Button
				click = WidgetTestScreen.Hear("high")
	object List
		position = -300 0 0
		Panel
			clipSize = 200 200
		ScrollView
		object Grid
			Grid
				cell = 200 50
				columns = 1
				pivot = 0.5 1
)",
			"screen.txt", nullptr)
				 .at(0));
		screen = *FindObject("Root")->Get<WidgetTestScreen>();
	}
	void TearDown() override { World::End(); }

	Player player;
	Ref<WidgetTestScreen> screen;
};

TEST_F(WidgetTest, TheTopmostWidgetIsTouched)
{
	player.Click(Vec2(568 + 30, 320));
	EXPECT_THAT(screen->Heard(), ElementsAre("low"));
	player.Click("High/Button");
	EXPECT_THAT(screen->Heard(), ElementsAre("high"));
	player.Find("High").SetActive(false);
	player.Click(Vec2(568 + 160, 320));
	EXPECT_THAT(screen->Heard(), ElementsAre("low"));

	player.Drag(Vec2(568 + 30, 320), Vec2(568 + 60, 320));
	EXPECT_THAT(screen->Heard(), IsEmpty()) << "a drag is no click";
	player.Press(Vec2(568 + 30, 320));
	player.Find("Low/Button").Get<Button>()->SetEnabled(false);
	player.Release();
	EXPECT_THAT(screen->Heard(), IsEmpty());
}

TEST_F(WidgetTest, AListScrollsUnderItsRegionAndIsCutThere)
{
	Object &grid = player.Find("List/Grid");
	for (int i = 0; i < 10; i++) {
		Object &cell = NewObject("cell" + std::to_string(i));
		cell.SetLayer(LayerOf("UI"));
		cell.SetParent(grid);
		cell.Add<Widget>().SetSize({200, 50});
		cell.Add<Button>().onClick.Add([this, i] { screen->Hear(std::to_string(i)); });
		cell.Add<DragArea>();
	}
	grid.Get<Grid>()->LayOut();
	Ref<ScrollView> view = player.Find("List").Get<ScrollView>();
	view->ResetPosition();
	const Vec2 top(568 - 300, 320 + 90);
	player.Click(top);
	EXPECT_THAT(screen->Heard(), ElementsAre("0"));
	player.Click(top + Vec2(0, 30));
	EXPECT_THAT(screen->Heard(), IsEmpty()) << "outside the region nothing is touched";

	player.Drag(top - Vec2(0, 150), top - Vec2(0, 50));
	player.Pass(3);
	player.Click(top);
	EXPECT_NE(screen->Heard(), std::vector<std::string>{"0"});
	bool hasEnded = false;
	view->SpringTo({-300, -100}, [&] { hasEnded = true; });
	EXPECT_FALSE(hasEnded);
	view->SetEnabled(false);
	player.Pass(2);
}

TEST_F(WidgetTest, AnchorsHoldWidgetsToTheirContainer)
{
	Widget &corner = player.Find("Low/Button").Add<Widget>();
	corner.SetSize({40, 20});
	corner.left = {true, 0, 10};
	corner.top = {true, 1, -10};
	corner.FollowAnchors();
	EXPECT_EQ(corner.GetObject().LocalPosition(), Vec3(-568 + 10 + 20, 320 - 10 - 10, 0));
	corner.right = {true, 1, -10};
	corner.FollowAnchors();
	EXPECT_EQ(corner.Size(), Vec2(1116, 20));
}

TEST_F(WidgetTest, ALabelIsAsLargeAsItsText)
{
	Label &label = *player.Find("Low/Button/Label").Get<Label>();
	const Vec2 one = label.Size();
	label.SetText("Play\nagain and again");
	EXPECT_GT(label.Width(), one.x * 2);
	EXPECT_FLOAT_EQ(label.Height(), one.y * 2);
	label.SetWidth(80);
	EXPECT_EQ(label.Width(), 80);
	EXPECT_GT(label.Height(), one.y * 2);
}

TEST_F(WidgetTest, AFieldTakesWhatIsTyped)
{
	Object &object = player.Find("High/Button");
	InputField &field = object.Add<InputField>();
	field.limit = 4;
	player.Type("lost");
	player.Click("High/Button");
	player.Type("añ");
	player.Type("bcd");
	Input::Press(Input::Key::Left);
	player.Type("c");
	Input::Press(Input::Key::End);
	Input::Press(Input::Key::Erase);
	player.Pass(0.1f);
	EXPECT_EQ(field.Text(), "ac");
	player.Click(Vec2(10, 10));
	player.Type("x");
	EXPECT_EQ(field.Text(), "ac");
}

TEST_F(WidgetTest, TouchesBesideTheWidgetsAreGestures)
{
	std::string said;
	auto say = [&](Gestures::List &list, const char *what) {
		list.Add([&said, what](const Gesture &) { said += what; });
	};
	say(Gestures::onTouchStart, "start ");
	say(Gestures::onTouchUp, "up ");
	say(Gestures::onSimpleTap, "tap ");
	say(Gestures::onDoubleTap, "double ");
	say(Gestures::onSwipeStart, "swipe ");
	say(Gestures::onSwipeEnd, "end ");
	say(Gestures::onPinchOut, "out ");
	say(Gestures::onPinchEnd, "pinched ");
	say(Gestures::onTouchOverUI, "ui ");
	auto heard = [&] { return std::exchange(said, {}); };

	const Vec2 free(568, 100);
	player.Click(free);
	player.Click(free);
	EXPECT_EQ(heard(), "start tap up start double up ");
	player.Drag(free, free + Vec2(50, 0));
	EXPECT_EQ(heard(), "start swipe end up ");
	player.Click("High/Button");
	EXPECT_EQ(heard(), "ui ");

	player.Press(free);
	player.MoveTo(free + Vec2(30, 0), 1);
	Input::Touch(TouchPhase::Began, free + Vec2(100, 0), 1);
	Input::Touch(TouchPhase::Moved, free + Vec2(150, 0), 1);
	Input::Touch(TouchPhase::Ended, free + Vec2(150, 0), 1);
	player.Release();
	EXPECT_EQ(heard(), "start swipe start end out pinched up up ");

	player.Press(free);
	player.MoveTo(free + Vec2(30, 0), 1);
	Input::LoseFocus();
	EXPECT_EQ(heard(), "start swipe end ");
}
