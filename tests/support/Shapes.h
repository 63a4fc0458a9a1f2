#pragma once

#include "config/LocManager.h"
#include "engine/Device.h"
#include "engine/World.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "support/Player.h"
#include "windows/UIRootCacheManager.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <string>

// Checks windows on screens of all shapes: each window must lie on the screen as a whole. If the variable TEST_TMPDIR
// names a folder for the tests' own files, pictures in every language are saved there, for all that a test cannot
// check.
class Shapes {
public:
	// `root` is the path of the screen that the windows hang in.
	Shapes(Player &player, std::string root) : player(player), root(std::move(root)) {}

	void OnEach(const std::function<void()> &openAll)
	{
		constexpr struct {
			const char *name;
			Vec2 screen;
		} shapes[] = {{"wide", {1136, 640}}, {"old", {1024, 768}}, {"long", {1600, 720}}, {"upright", {640, 1136}}};
		for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
			for (const auto &[name, screen] : shapes) {
				LocManager::SetLanguage(language->mID);
				ThisDevice().SetScreenSize(screen);
				shape = name + ("_" + language->mLanguage);
				player.Pass(0.1f);
				openAll();
			}
			if (!isForPictures)
				return;
		}
	}

	// Checks the window that has just been opened, and closes it.
	void Check(const std::string &name)
	{
		player.Pass(1);
		Ref<Object> window;
		for (const Ref<Object> &each : FindObject("UIRootCache")->Children())
			if (each->IsActive())
				window = each;
		ASSERT_TRUE(window) << name << " does not open";
		const Object &screen = *FindObject(root);
		if (const Ref<Object> frame = window->Find("Root/Frame")) {
			const Rect all = screen.Get<UIRoot>()->ScreenArea();
			const Rect place = screen.ToLocal(*frame, frame->Get<Widget>()->LocalArea());
			EXPECT_EQ(Common(place, all), place) << window->Name() << " leaves the screen: " << shape;
		}
		// The content of a list can be scrolled into view; at its sides only the glow around things may be cut off.
		constexpr float light = 40;
		for (const Ref<ScrollView> &list : window->GetAllBelow<ScrollView>()) {
			const Rect region = list->GetObject().Get<Panel>()->Region(),
					   content = Widget::AreaOfAll(list->GetObject());
			EXPECT_TRUE((list->isHorizontal || content.Width() < region.Width() + light) &&
						(list->isVertical || content.Height() < region.Height() + light))
				<< window->Name() << " has more in its " << list->GetObject().Name() << " than can be seen: " << shape;
		}
		if (isForPictures)
			player.SavePicture(testing::TempDir() + "/shape_" + shape + "_" + window->Name() + ".png");
		UIRootCacheManager::DoClear();
		if (window)
			DestroyNow(window);
		player.Pass(0.1f);
	}

private:
	Player &player;
	const std::string root;
	const bool isForPictures = std::getenv("TEST_TMPDIR");
	std::string shape;
};
