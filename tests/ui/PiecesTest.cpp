#include "core/Resources.h"
#include "engine/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Sprite.h"
#include "support/ScreenTest.h"
#include "ui/LabelAmbilightScript.h"
#include "ui/UITabList.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// The pieces of which windows are made, each put on the screen alone.
class PiecesTest : public ScreenTest {
protected:
	static Object &Show(std::string_view piece, Vec2 place)
	{
		Object &object = *AddChild(*FindObject("UIRootCache"), Resources::Load(piece).Template());
		object.SetLocalPosition(Vec3(place, 0));
		return object;
	}
};

TEST_F(PiecesTest, OneTabIsChosenAtATime)
{
	Object &strip = NewObject("Tabs");
	strip.SetParent(FindObject("UIRootCache"));
	strip.SetLocalScale(Vec3(1));
	auto &tabs = strip.Add<UITabList>();
	for (int i = 0; i < 3; i++) {
		Object &tab = Show("GreenButton", {i * 200 - 200, 0});
		tab.SetParent(strip);
		tabs.mListItem.push_back(tab.Add<UITabListItem>());
	}
	std::vector<int> chosen;
	tabs.SetTabList({5, 7});
	tabs.SetDisplay(7, [&](UITabListItem &tab, bool isChosen) {
		if (isChosen)
			chosen.push_back(tab.mIndex);
	});
	player.Pass(0.1f);
	player.Click(player.PlaceOf("Tabs/GreenButton"));
	EXPECT_THAT(chosen, ElementsAre(7, 5));
	EXPECT_FALSE(strip.Child(2).IsActive()) << "there are only two";
}

TEST_F(PiecesTest, ABackdropCoversScreensOfAllShapes)
{
	LoadScene("UILoading");
	for (Vec2 screen : {Vec2(2560, 720), Vec2(800, 800), Vec2(1136, 640)}) {
		ThisDevice().SetScreenSize(screen);
		player.Pass(0.1f);
		const Object &backdrop = player.Find("UILoading/Panel/Backdrop");
		const Vec2 size = backdrop.Get<Picture>()->Size(), seen = size * backdrop.WorldScale().y / 2.f;
		EXPECT_GE(seen.y, 1) << screen.x;
		EXPECT_GE(seen.x, screen.x / screen.y) << screen.x;
		EXPECT_NEAR(size.x / size.y, 1280 / 720.f, 0.01f);
	}
}

TEST_F(PiecesTest, ALightRunsOverAText)
{
	Object &text = Show("Text", {0, 0});
	Ref<Label> label = text.Get<Label>();
	label->SetText("寶石Gems");
	text.Add<LabelAmbilightScript>().SetAmbilight();
	player.Pass(0.5f);
	EXPECT_NE(label->Text(), "寶石Gems");
	EXPECT_EQ(std::ranges::count(label->Text(), '['), 12) << "six letters, each in its colour";
}
