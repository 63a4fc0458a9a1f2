#include "config/LocManager.h"
#include "core/Resources.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Light.h"
#include "engine/Template.h"
#include "engine/WorldText.h"
#include "engine/ui/FullScreenImage.h"
#include "engine/ui/Picture.h"
#include "engine/ui/UIRoot.h"
#include "garden/BoardCounters.h"
#include "lobby/UITime.h"
#include "support/ScreenTest.h"
#include "ui/PopListScript.h"
#include "ui/PriceFigure.h"
#include "ui/QVTabControlScript.h"
#include "ui/SceneFadeInOut.h"
#include "ui/TemplateTweens.h"
#include "ui/TextMeshReSizeScript.h"
#include "ui/UIBanner.h"
#include "ui/UITabList.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// Components that templates carry, in templates of the test.
class SmallPieces : public ScreenTest {
protected:
	static Object &Make(std::string_view text)
	{
		Ref<Object> made =
			ReadTemplates(text, "test", [](std::string_view name) { return Resources::Load(name).Template(); }).at(0);
		return *AddChild(*FindObject("UIRootCache"), made);
	}
};

TEST_F(SmallPieces, APriceCanBeReadOnPaperAndOnAButtonAndTellsWhatIsTooDear)
{
	BoardCounters::GetInstance().Set(eP_Gold, 30);
	for (const char *piece : {"PriceTag", "GreenButton"}) {
		SCOPED_TRACE(piece);
		Object &button = Make(std::string("object Price : ") + piece);
		const Ref<Label> label = button.FindInTree("Label")->Get<Label>();
		const Color edge = label->outlineColor;
		const auto colorOf = [&](int gold) {
			PriceFigure::Of(*label).Show(
				{{.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Gold, .iVal = gold}});
			return label->GetColor();
		};
		button.SetActive(false); // windows show a button once they know what stands on it
		const Color usual = colorOf(30);
		button.SetActive(true);
		EXPECT_EQ(label->outlineColor, edge);
		const Color tooDear = colorOf(31);
		const bool isOnPaper = label->outline == Outline::None;
		EXPECT_EQ(usual.g < 0.5f, isOnPaper);
		EXPECT_LT(tooDear.g, 0.5f);
		EXPECT_TRUE(isOnPaper || label->outlineColor.g > 0.5f) << "dark letters need a light edge on a button";
		EXPECT_GT(tooDear.r / tooDear.g, usual.r / usual.g + 0.5f) << "it is redder";
		BoardCounters::GetInstance().Add(eP_Gold, 1);
		EXPECT_EQ(label->GetColor(), usual) << "enough has come in";
		EXPECT_EQ(label->outlineColor, edge);
		BoardCounters::GetInstance().Add(eP_Gold, -1);
		EXPECT_EQ(label->GetColor(), tooDear);
		Save(std::string("price_") + piece);
	}
}

TEST_F(SmallPieces, AShadeSwitchesLightsAndReachesTheWidgetBelowWhatHasNoColour)
{
	Object &lamp = Make("object Lamp\n	Light\n"), &sign = Make("object Sign\n	object Words\n		Widget\n");
	for (const Color &color : {Color{0, 0, 0, 1}, Color{1, 0.5f, 0, 1}}) {
		for (Object *shaded : {&lamp, &sign})
			TweenShaderColor::Begin(*shaded, 0.1f, color).SetCurrentValueToEnd();
		EXPECT_EQ(lamp.Get<Light>()->IsEnabled(), color.r > 0);
		EXPECT_EQ(sign.GetBelow<Widget>()->color, color);
	}
}

TEST_F(SmallPieces, TabsDrawThemselvesAndTellWhichIsChosen)
{
	Make(R"(object Tabs
	layer = UI
	UITabList
		mListItem = [One, Two]
	object One : BlueButton
		position = -120 0 0
		UITabListItem
			mTitle = ./Label
			mSprite = .
	object Two : BlueButton
		position = 120 0 0
		UITabListItem
			mTitle = ./Label
			mSprite = .
)");
	const Ref<UITabList> tabs = player.Find("Tabs").Get<UITabList>();
	std::vector<int> chosen;
	tabs->onTabDelegate.Add([&](int tab) { chosen.push_back(tab); });
	tabs->SetTabListAndName({3, 5}, {90021, 90022});
	tabs->SetDisplay(3);
	EXPECT_EQ(player.Read("Tabs/Two"), "Energy");
	EXPECT_EQ(chosen.size(), 0u) << "nobody has chosen yet";
	Save("tabs");
	player.Click("Tabs/Two");
	EXPECT_THAT(chosen, ElementsAre(5));
}

TEST_F(SmallPieces, PagesFollowTheirTabs)
{
	Make(R"(object Book
	layer = UI
	QVTabControlScript
		mTabs = [One, Two]
		mTabLabels = [One/Label, Two/Label]
		mPages = [First, Second]
	object One : BlueButton
		position = -120 0 0
	object Two : BlueButton
		position = 120 0 0
	object First
	object Second
)");
	player.Pass(0.1f);
	player.Click("Book/Two");
	EXPECT_FALSE(player.Sees("Book/First"));
	player.Click("Book/One");
	EXPECT_TRUE(player.Sees("Book/First"));
	EXPECT_FALSE(player.Sees("Book/Second"));
}

TEST_F(SmallPieces, AListDropsDownToChooseFrom)
{
	Make(R"(object Choice
	layer = UI
	PopListScript
		mGrid = List
		mDes = Button/Label
		mItemPfb = Item
	object Button : BlueButton
		Button
			click = PopListScript.Toggle
	object List
		position = 0 -80 0
		Grid
			cell = 200 70
			columns = 1
			pivot = 0.5 1
	object Item : HoneyButton
		active = no
		PopListItemScript
			mDes = ./Label
)");
	const Ref<PopListScript> list = player.Find("Choice").Get<PopListScript>();
	std::string chosen;
	list->Init({{"Day", "d"}, {"Week", "w"}}, "Day", [&](const PopListItemData &item) { chosen = item.value; });
	EXPECT_FALSE(player.Sees("Choice/List"));
	player.Click("Choice/Button");
	player.Pass(0.1f);
	player.Find("Choice/List").Child(1).SetName("Week");
	player.Click("Choice/List/Week");
	EXPECT_EQ(chosen, "w");
	EXPECT_EQ(player.Read("Choice/Button"), "Week");
	EXPECT_FALSE(player.Sees("Choice/List"));
}

TEST_F(SmallPieces, ABattleClockRunsDownToZero)
{
	Make(R"(object Clock
	layer = UI
	UITime
		mTime = Label
		mOvertimeObj = Overtime
	object Label : Text
	object Overtime
)");
	const Ref<UITime> clock = player.Find("Clock").Get<UITime>();
	clock->StartTime(61, false);
	EXPECT_EQ(player.Read("Clock"), "1:01");
	player.Pass(2.1f);
	EXPECT_EQ(player.Read("Clock"), "0:59");
	player.Pass(62);
	EXPECT_EQ(player.Read("Clock"), "0:00");
	EXPECT_FALSE(clock->IsAnyCallPending());
}

TEST_F(SmallPieces, NewsRunOutOnTheLeft)
{
	Make(R"(object Banner
	layer = UI
	UIBanner
		mContent = Text
		mSpeed = 1000
	object Text : WhiteText
)");
	int ends = 0;
	player.Find("Banner").Get<UIBanner>()->SetDisplay("Fresh honey on the market today!", [&] { ends++; });
	player.Pass(0.5f);
	EXPECT_LT(player.Find("Banner/Text").LocalPosition().x, -300);
	player.Pass(2);
	EXPECT_EQ(ends, 1);
}

TEST_F(SmallPieces, AScreenFadesOutAndIn)
{
	Make(R"(object Fade
	layer = UI
	FullScreenImage
	SceneFadeInOut
)");
	const Ref<FullScreenImage> image = player.Find("Fade").Get<FullScreenImage>();
	player.Pass(1);
	EXPECT_FALSE(image->IsEnabled()) << "it comes out of the dark";
	std::string heard;
	SceneFadeInOut::s_Inst->StartFadeOut([&] { heard += "out "; });
	player.Pass(1);
	EXPECT_EQ(image->color, (Color{0, 0, 0, 1}));
	SceneFadeInOut::s_Inst->StartFadeIn([&] { heard += "in"; });
	player.Pass(1);
	EXPECT_EQ(heard, "out in");
}

TEST_F(SmallPieces, NoPartOfATextIsLostWhenItIsFitted)
{
	Make(R"(object Sign
	layer = UI
	WorldText
		fontSize = 10
	TextMeshReSizeScript
		mType = new-line
)");
	WorldText &text = *player.Find("Sign").Get<WorldText>();
	const std::string long_(250, 'x');
	text.text = long_;
	player.Pass(0.1f);
	EXPECT_EQ(std::ranges::count(text.text, '\n'), 12) << "20 letters a line";
	LocManager::SetLanguage(enLocalization::KEY_CN);
	EXPECT_EQ(std::ranges::count(text.text, '\n'), 24) << "where letters are wide, 10";
	std::erase(text.text, '\n');
	EXPECT_EQ(text.text, long_);
}

// A device with a notch on its left.
class NotchedDevice : public Device {
public:
	Rect SafeArea() const override { return {100, 0, ScreenSize().x, ScreenSize().y}; }
};

TEST_F(SmallPieces, CornersKeepClearOfANotch)
{
	SetDevice(std::make_unique<NotchedDevice>());
	Make(R"(object Corner
	layer = UI
	Widget
		left = 0 0
		top = 1 0
	UISafeArea
)");
	player.Pass(0.1f);
	EXPECT_NEAR(FindObject("UILoginRoot")->ToLocal(player.Find("Corner").Position()).x, -468, 1);
	SetDevice(std::make_unique<Device>());
}

TEST_F(SmallPieces, AnEffectEndsAtTheEdgesOfAPanelBesideIt)
{
	Make(R"(object List
	layer = UI
	object View
		Panel
			clipCentre = 100 0
			clipSize = 400 300
	object Glow
		scale = 2000 2000 1
		MeshRenderer
			isStanding = yes
			material = texture flag_bees, shader Custom/Alpha Blend Clip
		CustomUIClipper
			m_targetPanel = View
)");
	player.Pass(0.1f);
	Camera::CollectAll();
	std::vector<Rect> areas;
	for (const Camera *camera : Camera::All())
		for (const auto &entry : camera->Shown().Entries())
			if (entry.name == "flag_bees")
				areas.push_back(entry.area);
	ASSERT_EQ(areas.size(), 1u);
	EXPECT_NEAR(areas[0].left, 468, 0.1f);
	EXPECT_NEAR(areas[0].bottom, 170, 0.1f);
	EXPECT_NEAR(areas[0].right, 868, 0.1f);
	EXPECT_NEAR(areas[0].top, 470, 0.1f);
}

TEST_F(SmallPieces, WhatWasDrawnForOneScreenFitsAnother)
{
	const struct {
		Vec2 screen;
		const char *fields;
		float height;
	} cases[] = {
		{{2160, 1080}, "", 640},
		{{2048, 1536}, "", 852},
		{{2160, 1080}, "useRealScreen = yes", 568},
		{{2048, 1536}, "useRealScreen = yes", 1536},
		{{1080, 2160}, "aspectWidth = 1136\n\t\taspectHeight = 640", 1280},
	};
	for (const auto &each : cases) {
		ThisDevice().SetScreenSize(each.screen);
		const Object &root = Make(std::string("object Root\n\tUIRoot\n\tQVUIRootScale\n\t\t") + each.fields + "\n");
		EXPECT_EQ(root.Get<UIRoot>()->ManualHeight(), each.height) << each.screen.x << " " << each.fields;
	}
	ThisDevice().SetScreenSize({1136, 640});
}
