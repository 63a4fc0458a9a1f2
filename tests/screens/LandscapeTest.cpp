#include "config/LocManager.h"
#include "elements/DevourBlock.h"
#include "elements/Tuvo.h"
#include "screens/board/HabitatScripts.h"
#include "screens/board/LandscapeScripts.h"
#include "screens/board/PetScripts.h"
#include "screens/home/FenroLandscapeScript.h"
#include "support/ScreenTest.h"

namespace {
enum : int { Hutch = 400000, RestingHutch = 600000, Ship = 111600000 };
}

// The windows about landscapes and animals' houses, which grow when they are fed.
class LandscapeScreens : public ScreenTest {};

TEST_F(LandscapeScreens, AreTidyInEveryLanguage)
{
	const struct {
		const char *name, *window;
		std::function<void()> open;
	} windows[] = {
		{"level", "FenroLandscapeLevel", [] { FenroLandscapeLevelScript::Open(Ship + 55, 700, [](enClickType) {}); }},
		{"rewards", "FenroLandscapeReward", [] { FenroLandscapeRewardScript::Open(Ship + 200); }},
		{"help", "FenroLandscapeHelp", [] { FenroLandscapeHelpScript::Open(Ship + 55); }},
		{"first", "FenroFirstLandscapeHelp", [] { FenroFirstLandscapeHelpScript::Open(Ship); }},
		{"card", "FenroLandscapeDecorationTip", [] { FenroLandscapeDecorationTipScript::Open(8); }},
		{"habitat", "FenroHabitat", [] { FenroHabitatScript::Open(RestingHutch + 12, 500, [](enClickType) {}); }},
		{"habitat_level", "FenroHabitatUpgrade", [] { FenroHabitatUpgradeScript::Open(); }},
		{"habitat_card", "FenroHabitatTip", [] { FenroHabitatTipScript::Open(14); }},
		{"habitat_help", "FenroHabitatHelp", [] { FenroHabitatHelpScript::Open(Hutch); }},
		{"pets", "FenroPetHouse", [] { FenroPetHouseScript::Open(); }},
		{"pet_help", "FenroPetHelp", [] { FenroPetHelpScript::Open(13); }},
	};
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		LocManager::SetLanguage(language->mID);
		for (const auto &[name, window, open] : windows) {
			open();
			player.Pass(0.5f);
			ASSERT_TRUE(player.Sees(std::string(window) + "/Root/Frame")) << name;
			Save(std::string(name) + "_" + language->mLanguage);
			if (name != std::string("habitat_level")) // its button stands on the edge
				ExpectTidy(
					player.Find(std::string(window) + "/Root/Frame"), std::string(name) + " " + language->mLanguage);
			UIRootCacheManager::DoClear();
			player.Pass(0.1f);
		}
	}
}

TEST_F(LandscapeScreens, WhatComesOfThreeIsSeenAfterThem)
{
	constexpr int sickLand = 7;
	FenroLandscapeScript::Open(sickLand);
	const Object &flowers = player.Find("FenroLandscape/Root/Frame/Chain/Next");
	player.Pass(0.5f);
	EXPECT_EQ(flowers.LocalScale(), Vec3(0));
	player.Pass(1);
	EXPECT_EQ(flowers.LocalScale(), Vec3(1));
}
