#include "engine/Device.h"
#include "engine/ui/Grid.h"
#include "engine/ui/UIRoot.h"
#include "screens/home/FenroStaytunedScript.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "support/ScreenTest.h"
#include "windows/HomeScreen.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <string>
#include <vector>

using UprightTest = ScreenTest;

// Whatever the shape of the screen, one sees and reads all counters, even when a tutorial hid some while it was turned.
TEST_F(UprightTest, CountersFitIntoEveryScreen)
{
	for (const Vec2 screen : {Vec2(1136, 640), Vec2(1024, 768), Vec2(1600, 720), Vec2(640, 1136)}) {
		homeScreen::ShowDoors("00011");
		ThisDevice().SetScreenSize(screen);
		player.Pass(0.1f);
		homeScreen::ShowDoors("11111");
		const Ref<Object> root = FindObject("/UILoginRoot");
		const Rect all = root->Get<UIRoot>()->ScreenArea();
		std::vector<Rect> places{Widget::AreaOfAll(*root->Find("Panel/Container/TopLeft/PlayInfo"))};
		const Object &level = *root->Find("Panel/Container/TopLeft/PlayInfo");
		places.front() = root->ToLocal(level, places.front());
		for (const auto &counter : root->GetAllBelow<TuvoCurrencyPropertyItemScript>()) {
			const Object &cell = counter->GetObject();
			const Rect place = root->ToLocal(cell, cell.Get<Widget>()->LocalArea());
			EXPECT_EQ(Common(place, all), place) << cell.Name() << " on " << screen.x << " x " << screen.y;
			for (const Rect &other : places)
				EXPECT_TRUE(Common(place, other).Empty()) << cell.Name() << " on " << screen.x << " x " << screen.y;
			places.push_back(place);
		}
		EXPECT_GT(places.size(), 4);
		const float pixels = places.back().Height() * screen.y / all.Height();
		EXPECT_GT(pixels, 35) << "too small to be read on " << screen.x << " x " << screen.y;
	}
}

// A window that opens after the screen was turned is also as large as its frame allows.
TEST_F(UprightTest, WindowsUseTheWidthOfTheScreen)
{
	ThisDevice().SetScreenSize({640, 1136});
	FenroStaytunedScript::Open();
	player.Pass(1);
	const Ref<Object> root = FindObject("/UILoginRoot");
	const Rect all = root->Get<UIRoot>()->ScreenArea();
	const Object &frame = *FindObject("FenroStaytuned/Root/Frame");
	const Rect place = root->ToLocal(frame, frame.Get<Widget>()->LocalArea());
	EXPECT_EQ(Common(place, all), place);
	EXPECT_GT(place.Width(), all.Width() * 0.8f);
	player.Click("FenroStaytuned/Root/Frame/Close");
	player.Pass(0.5f);
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

// A wide window becomes narrow and high on an upright screen, so that it can be read, and is as before when the screen
// is turned back.
TEST_F(UprightTest, AWideWindowFollowsTheShapeOfTheScreen)
{
	OpenWindow(enFuncName_FenroMarket, {0});
	player.Pass(1);
	const Ref<Object> root = FindObject("/UILoginRoot");
	const auto placeOf = [&](const char *part) {
		const Object &object = *FindObject(std::string("FenroMarket/Root/Frame") + part);
		return root->ToLocal(object, object.Get<Widget>()->LocalArea());
	};
	const auto placeOfGoods = [] { return FindObject("FenroMarket/Root/Frame/Gold")->LocalPosition(); };
	const Rect frame = placeOf(""), page = placeOf("/Page");
	const Vec3 goods = placeOfGoods();
	ThisDevice().SetScreenSize({640, 1136});
	player.Pass(0.1f);
	EXPECT_GT(placeOf("").Height(), placeOf("").Width());
	EXPECT_GT(FindObject("FenroMarket")->LocalScale().x, 1.4f);
	EXPECT_EQ(Common(placeOf("/Page"), placeOf("")), placeOf("/Page"));
	ThisDevice().SetScreenSize({1136, 640});
	player.Pass(0.1f);
	EXPECT_EQ(placeOf(""), frame);
	EXPECT_EQ(placeOf("/Page"), page);
	EXPECT_EQ(placeOfGoods(), goods) << "those that fit stay in the middle";
}
