#include "engine/Device.h"
#include "engine/draw/Atlas.h"
#include "engine/input/Touches.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/SpriteAnimation.h"
#include "engine/ui/TouchCamera.h"
#include "engine/ui/UIRoot.h"
#include "support/Player.h"
#include "support/Scene.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

// Records the clicks on the buttons of the test screen.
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
	// A small window with two buttons, of which one has no widget of its own, and a list.
	void SetUp() override
	{
		MakeScreen(R"(
	WidgetTestScreen
	object Window
		Panel
		object Backdrop
			Widget
				size = 600 400
				depth = -1
			TouchBox
		object Play
			position = 100 0 0
			Widget
				size = 200 60
			Button
				click = WidgetTestScreen.Hear("play")
			object Label
				Label
					text = Play
					lineSpacing = 5
		object Help
			position = 200 150 0
			Button
				click = WidgetTestScreen.Hear("help")
			object Label
				Label
					text = "Help me"
	object List
		position = -450 0 0
		Panel
			clipSize = 200 200
		ScrollView
		object Grid
			Grid
				cell = 200 50
				columns = 1
)");
		screen = *player.Find("Root").Get<WidgetTestScreen>();
	}
	void TearDown() override { World::End(); }

	static Ref<Object> Read(std::string_view text) { return ReadTemplates(text, "screen.txt", nullptr).at(0); }

	ScrollView &FillList(int count)
	{
		Ref<Object> cell = Read(R"(
object Cell
	Widget
		size = 200 40
	Button
)");
		Object &grid = player.Find("List/Grid");
		for (int i = 0; i < count; i++)
			AddChild(grid, cell)->Get<Button>()->onClick.Add([this, i] { screen->Hear(std::to_string(i)); });
		grid.Get<Grid>()->LayOut();
		ScrollView &view = *player.Find("List").Get<ScrollView>();
		view.ResetPosition();
		return view;
	}

	Player player;
	Ref<WidgetTestScreen> screen;
	const Vec2 listTop{568 - 450, 320 + 80};
};

TEST_F(WidgetTest, TheTopmostWidgetIsTouched)
{
	player.Click("Play");
	player.Click("Help");
	EXPECT_THAT(screen->Heard(), ElementsAre("play", "help"));

	player.Drag("Play", {30, 0});
	EXPECT_THAT(screen->Heard(), IsEmpty()) << "a drag is no click";
	player.Press(player.PlaceOf("Play"));
	player.Find("Play").Get<Button>()->SetEnabled(false);
	player.Release();
	EXPECT_THAT(screen->Heard(), IsEmpty());
	EXPECT_EQ(player.Find("Play").LocalScale(), Vec3(1)) << "a button that was pressed comes up again";
}

TEST_F(WidgetTest, TheWindowShownLastIsOnTopWithAllThatIsInIt)
{
	Object &first = player.Find("Window");
	Ref<Object> inner = AddChild(first, Read("object Inner\n\tPanel\n\t\tdepth = 1\n"));
	player.Find("Help").SetParent(inner, true);
	Object &second = *Copy(Ref<Object>(first));
	second.SetName("Second");
	second.SetParent(player.Find("Root"));
	DestroyNow(second.Find("Inner/Help"));
	EXPECT_THROW(player.Click("Help"), std::runtime_error) << "the second window's backdrop covers it";
	inner->SetActive(false);
	inner->SetActive(true);
	EXPECT_THROW(player.Click("Help"), std::runtime_error) << "a part that is shown anew stays in its window";
	first.SetActive(false);
	first.SetActive(true);
	player.Click("Help");
	second.Get<Panel>()->depth = 1;
	EXPECT_THROW(player.Click("Help"), std::runtime_error);
	first.Get<Panel>()->depth = 2;
	player.Click("Help");
	EXPECT_THAT(screen->Heard(), ElementsAre("help", "help"));
}

TEST_F(WidgetTest, AListMovesUnderItsRegionAndIsCutThere)
{
	ScrollView &view = FillList(10);
	player.Click(listTop);
	EXPECT_THAT(screen->Heard(), ElementsAre("0"));
	player.Click(listTop + Vec2(0, 30));
	EXPECT_THAT(screen->Heard(), IsEmpty()) << "outside the region nothing is touched";

	// The finger begins between two cells.
	const Vec2 start = view.Position();
	player.Press(listTop - Vec2(0, 125));
	player.MoveTo(listTop - Vec2(0, 75));
	player.Pass(0.5f);
	EXPECT_EQ(view.Position(), start + Vec2(0, 40)) << "the first 10 pixels may still be a tap";
	player.Release();
	player.Click(listTop);
	EXPECT_THAT(screen->Heard(), ElementsAre("1"));

	player.Drag(listTop - Vec2(0, 100), listTop + Vec2(0, 300));
	player.Pass(3);
	player.Click(listTop - Vec2(0, 160));
	EXPECT_THAT(screen->Heard(), ElementsAre("9")) << "it glides on and stops at its end";
	Input::Pointer(listTop);
	Input::Wheel(20);
	player.Pass(0.03f);
	EXPECT_EQ(view.Position(), start);
}

TEST_F(WidgetTest, AListThatBecomesShorterComesBackToWhatIsLeft)
{
	ScrollView &view = FillList(10);
	const Vec2 start = view.Position();
	Input::Pointer(listTop);
	Input::Wheel(-20);
	const auto leave = [this](std::size_t count) {
		const std::vector<Ref<Object>> cells = player.Find("List/Grid").Children();
		for (std::size_t i = count; i < cells.size(); i++)
			Destroy(cells[i]);
		player.Pass(1);
	};
	leave(7);
	player.Click(listTop - Vec2(0, 160));
	EXPECT_THAT(screen->Heard(), ElementsAre("6"));
	leave(4);
	EXPECT_EQ(view.Position(), start);
}

// What lies below a list, such as the board, is touched where the list has no cells.
TEST_F(WidgetTest, AListIsOnlyTouchedWhereItShowsSomething)
{
	FillList(2);
	EXPECT_TRUE(TouchCamera::Find(listTop).object);
	EXPECT_FALSE(TouchCamera::Find(listTop - Vec2(0, 150)).object);
}

TEST_F(WidgetTest, AListSpringsWhereItIsTold)
{
	ScrollView &view = FillList(10);
	view.SetEnabled(false);
	const Object &list = player.Find("List");
	auto cornerOfRegion = [&] {
		const Rect region = list.Get<Panel>()->Region();
		return list.ToWorld({region.left, region.top, 0});
	};
	const Vec3 corner = cornerOfRegion();
	int ended = 0;
	// The list begins far outside its limits, as one that slides in does.
	player.Find("List").SetLocalPosition({2000, 7, 0});
	view.SpringTo({-450, 40}, [&] { ended += 100; });
	player.Pass(0.1f);
	view.SpringTo({-450, 60}, [&] { ended++; });
	EXPECT_EQ(ended, 100) << "the next one has taken its place";
	ASSERT_TRUE(player.PassUntil([&] { return ended > 100; }, 2));
	EXPECT_EQ(ended, 101);
	EXPECT_EQ(view.Position(), Vec2(-450, 60));
	EXPECT_LT(glm::distance(cornerOfRegion(), corner), 1e-5f) << "the region stays where it was";
	view.SpringTo({-450, 60}, [&] { ended++; });
	player.Pass(0.03f);
	EXPECT_EQ(ended, 102) << "it stood there already";
	view.SpringTo({-450, 600}, [&] { ended++; });
	view.SetPosition({-450, 60});
	EXPECT_EQ(ended, 103) << "it was stopped";
}

TEST_F(WidgetTest, AListIsDraggedFromElsewhereToo)
{
	ScrollView &view = FillList(10);
	const float start = view.Position().y;
	player.Find("Backdrop").Add<DragArea>().view = view;
	player.Drag(Vec2(368, 320), Vec2(368, 360));
	EXPECT_GT(view.Position().y, start) << "from an area that was given to it";

	// The list is refilled under the finger that selected something in it.
	view.ResetPosition();
	player.Press(Vec2(1100, 20));
	view.FollowTouch();
	player.MoveTo(Vec2(1100, 60));
	EXPECT_NEAR(view.Position().y, start + 32, 0.01f) << "from the second of five steps on";
	player.Release();
}

TEST_F(WidgetTest, ATextFitsOnItsButton)
{
	Ref<Object> button = AddChild(player.Find("Root"), Read(R"(
object Wide
	Widget
		size = 120 40
	object Label
		Label
			text = Yes
			fitMargin = 10
)"));
	Label &label = *button->Find("Label")->Get<Label>();
	const float height = label.Height();
	EXPECT_LT(label.Width(), 100);
	label.SetText("Sign in with the social network");
	EXPECT_NEAR(label.Width(), 100, 1);
	EXPECT_LT(label.Height(), height / 2);
}

TEST_F(WidgetTest, WidgetsFollowTheirContainer)
{
	// A bubble that is as large as what is said in it.
	Ref<Object> tip = AddChild(player.Find("Root"), Read(R"(
object Tip
	Label
		text = Hi
	object Bubble
		Widget
			left = 0 -10
			right = 1 10
			bottom = 0 -10
			top = 1 10
			depth = -1
		object Tail
			Widget
				size = 20 10
				top = 0 0
)"));
	Label &label = *tip->Get<Label>();
	Widget &bubble = *tip->Find("Bubble")->Get<Widget>();
	EXPECT_EQ(bubble.Size(), label.Size() + Vec2(20));
	const Vec2 one = label.Size();
	label.SetText("How are\nyou?");
	EXPECT_GT(label.Width(), one.x * 2);
	EXPECT_FLOAT_EQ(label.Height(), one.y * 2);
	EXPECT_EQ(bubble.Size(), label.Size() + Vec2(20));
	EXPECT_EQ(tip->Find("Bubble/Tail")->LocalPosition().y, -bubble.Height() / 2 - 5);
	label.SetWidth(60);
	EXPECT_EQ(label.Width(), 60);
	EXPECT_GT(label.Height(), one.y * 2) << "broken into more lines";
	EXPECT_EQ(bubble.Height(), label.Height() + 20);

	Object &corner = player.Find("Play");
	Widget &widget = *corner.Get<Widget>();
	corner.SetParent(player.Find("Root"));
	widget.left = {true, 0, 10};
	widget.top = {true, 1, -10};
	widget.FollowAnchors();
	EXPECT_EQ(corner.LocalPosition(), Vec3(-568 + 10 + 100, 320 - 10 - 30, 0));
	player.Find("Root").Get<UIRoot>()->SetManualHeight(800);
	EXPECT_EQ(corner.LocalPosition(), Vec3(-710 + 10 + 100, 400 - 10 - 30, 0));
	ThisDevice().SetScreenSize({800, 800});
	EXPECT_EQ(corner.LocalPosition(), Vec3(-400 + 10 + 100, 400 - 10 - 30, 0));
}

TEST_F(WidgetTest, WhatAFingerOpensDoesNotLieBelowIt)
{
	Object &root = player.Find("Root");
	const auto placeFor = [&](Vec3 finger) {
		return glm::round(root.ToLocal(root.Get<UIRoot>()->GetTouchScreenPositon(root.ToWorld(finger), 200, 100)));
	};
	EXPECT_EQ(placeFor({0, 0, 0}), Vec3(0, 140, 0));
	EXPECT_EQ(placeFor({560, 300, 0}), Vec3(468, 260, 0)) << "there is no room above it";
}

TEST_F(WidgetTest, AGridLeavesOutWhatIsHiddenOrGoing)
{
	FillList(5);
	Object &object = player.Find("List/Grid");
	Grid &grid = *object.Get<Grid>();
	object.Child(0).SetActive(false);
	Destroy(Ref<Object>(object.Child(1)));
	grid.columns = 2;
	grid.SetEnabled(true);
	EXPECT_EQ(object.Child(2).LocalPosition(), Vec3(0, 0, 0));
	EXPECT_EQ(object.Child(3).LocalPosition(), Vec3(200, 0, 0));
	EXPECT_EQ(object.Child(4).LocalPosition(), Vec3(0, -50, 0));
	grid.pivot = {0.5f, 0.5f};
	grid.LayOut();
	EXPECT_EQ(object.Child(2).LocalPosition(), Vec3(-100, 25, 0));
}

TEST_F(WidgetTest, LinksAreFoundUnderTheFinger)
{
	Label &label = *player.Find("Help/Label").Get<Label>();
	label.SetText("ask [url=player#7][u]somebody[/u][/url]");
	player.Click(player.PlaceOf("Help/Label") + Vec2(label.Width() / 2 - 5, 0));
	ASSERT_TRUE(label.TouchedLink());
	EXPECT_EQ(*label.TouchedLink(), "player#7");
	player.Click(player.PlaceOf("Help/Label") - Vec2(label.Width() / 2 - 5, 0));
	EXPECT_FALSE(label.TouchedLink());
}

TEST_F(WidgetTest, ABarShowsAPartOfAWhole)
{
	Ref<Object> object = AddChild(player.Find("Root"), Read(R"(
object Bar
	ProgressBar
		value = 0.25
	object Fill
		Sprite
			size = 100 20
)"));
	ProgressBar &bar = *object->Get<ProgressBar>();
	const Sprite &fill = *object->Find("Fill")->Get<Sprite>();
	EXPECT_EQ(fill.fill, 0.25f);
	const std::pair<float, float> cases[] = {{0.5f, 0.5f}, {7, 1}, {-1, 0}, {std::nanf(""), 0}};
	for (auto [value, shown] : cases) {
		bar.SetValue(value);
		EXPECT_EQ(fill.fill, shown);
	}
}

TEST_F(WidgetTest, SpritesShowOneAfterAnother)
{
	const AtlasSprite sprites[] = {{.name = "one"}, {.name = "two"}};
	AtlasSprite::SetSource([&](std::string_view name) { return &sprites[name == "two"]; });
	Ref<Object> object = AddChild(player.Find("Root"), Read(R"(
object Spark
	Sprite
	SpriteAnimation
		sprites = [one, two]
		rate = 10
		isLooping = no
)"));
	const Sprite &sprite = *object->Get<Sprite>();
	player.Pass(0.07f);
	EXPECT_EQ(sprite.SpriteName(), "one");
	player.Pass(1);
	EXPECT_EQ(sprite.SpriteName(), "two") << "it stops at the last one";
	object->Get<SpriteAnimation>()->Reset();
	EXPECT_EQ(sprite.SpriteName(), "one");
	object->Get<SpriteAnimation>()->Play();
	player.Pass(0.17f);
	EXPECT_EQ(sprite.SpriteName(), "two");
	AtlasSprite::SetSource(nullptr);
}

TEST_F(WidgetTest, AFieldTakesWhatIsTyped)
{
	Object &object = player.Find("Play");
	InputField &field = object.Add<InputField>();
	field.limit = 4;
	player.Type("lost");
	player.Click("Play");
	const float bottom = Input::textPlace->bottom;
	player.Type("añ");
	EXPECT_EQ(Input::textPlace->bottom, bottom) << "the cursor waits where the first letter will stand";
	player.Type("bcd");
	EXPECT_EQ(field.Text(), "añbc");
	Input::Press(Input::Key::Left);
	Input::Press(Input::Key::Left);
	Input::Press(Input::Key::Erase);
	Input::Press(Input::Key::Delete);
	player.Pass(0.1f);
	EXPECT_EQ(field.Text(), "ac");
	player.Click(Vec2(10, 10));
	player.Type("x");
	EXPECT_EQ(field.Text(), "ac");
	EXPECT_EQ(player.Read("Play"), "ac");
}

TEST_F(WidgetTest, AFieldShowsThePartOfALongTextWhereTheCursorIs)
{
	Object &object = player.Find("Play");
	InputField &field = object.Add<InputField>();
	Label &label = *field.label;
	label.pivot = {0, 0.5f};
	label.GetObject().SetLocalPosition({-60, 0, 0});
	const std::string text = "one two three four five six seven eight nine";
	field.SetText(text);
	EXPECT_TRUE(text.starts_with(label.Text())) << label.Text();
	player.Click("Play");
	const auto shownAfter = [&](Input::Key key) {
		Input::Press(key);
		player.Pass(0.03f);
		EXPECT_LE(label.Size().x, 121);
		EXPECT_GT(label.Size().x, 60);
		return label.Text();
	};
	EXPECT_TRUE(shownAfter(Input::Key::End).ends_with("nine"));
	player.Click(player.PlaceOf("Play") + Vec2(59, 0));
	EXPECT_TRUE(shownAfter(Input::Key::Erase).ends_with("eight nin"));
	EXPECT_TRUE(shownAfter(Input::Key::Home).starts_with("one"));
	field.SetText(text + "\r"); // a carriage return is not shown
	EXPECT_TRUE(label.Text().ends_with("nine")) << label.Text();
}

TEST_F(WidgetTest, AFieldSelectsCopiesAndComposes)
{
	InputField &field = player.Find("Play").Add<InputField>();
	field.SetText("good morning");
	player.Click("Play");
	auto press = [this](std::initializer_list<Input::Key> keys, bool isShiftHeld = false) {
		for (Input::Key key : keys)
			Input::Press(key, isShiftHeld);
		player.Pass(0.03f);
	};
	press({Input::Key::End});
	press({Input::Key::Left, Input::Key::Left, Input::Key::Left}, true);
	EXPECT_EQ(field.Selected(), "ing");
	press({Input::Key::Cut, Input::Key::Home, Input::Key::Paste});
	EXPECT_EQ(field.Text(), "inggood morn");
	press({Input::Key::SelectAll});
	player.Type("a");

	// Only what the player agrees to becomes part of the text.
	Input::Compose("ni hao");
	press({Input::Key::Erase});
	EXPECT_EQ(field.Text(), "a");
	EXPECT_EQ(player.Read("Play"), "ani hao");
	player.Type("你好");
	EXPECT_EQ(player.Read("Play"), "a你好");

	const Vec2 middle = player.PlaceOf("Play/Label");
	player.Drag(middle - Vec2(90, 0), middle + Vec2(90, 0));
	EXPECT_EQ(field.Selected(), "a你好");
	EXPECT_TRUE(Input::textPlace);
	field.SetFocus(false);
	EXPECT_FALSE(Input::textPlace);
}
