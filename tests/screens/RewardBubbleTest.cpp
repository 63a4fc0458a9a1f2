#include "screens/home/UIBubblesScript.h"

#include "board/ActorAI.h"
#include "board/BoardSession.h"
#include "engine/Device.h"
#include "engine/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "model/ShopFactory.h"
#include "records/gs_board.h"
#include "records/gs_shared.h"
#include "screens/home/FenroStaytunedScript.h"
#include "support/HomeGame.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <gmock/gmock.h>

using GSProto::AwardUnit;
using testing::ElementsAre;

namespace {
constexpr const char *bubble = "UILoginRoot/PanelBubbles/Bubbles";
constexpr int Seedling = 601, Sprout = 602, Flower = 603;

AwardUnit Element(int element, int count)
{
	return {.iType = GSProto::enAwardType_Element, .iId = element, .iVal = count};
}
}

class RewardBubble : public HomeGame {
protected:
	RewardBubble() { seesWindows = true; }

	// The elements of all bubbles over the board, one list for each.
	static std::vector<std::vector<int>> Waiting()
	{
		std::vector<std::vector<int>> lists;
		for (const auto &record : TileMapEditorManager::instance->GetMap()->bubbles)
			lists.push_back(record->iBlockIDs);
		return lists;
	}
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/" + name + ".png"); }
};

TEST_F(RewardBubble, GathersWhatComesAndDropsWithTheWindow)
{
	FenroStaytunedScript::Open();
	player.Pass(0.5f);
	const int gold = BoardCounters::GetInstance().Get(eP_Gold);
	ShopFactory::AddResource(
		{Element(Seedling, 2), {.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Gold, .iVal = 5}},
		Vec3(0));
	UIBubblesScript::AddBubbles(Sprout, 1, Vec3(0));
	EXPECT_THAT(Waiting(), ElementsAre(ElementsAre(Seedling, Seedling, Sprout))) << "it is the player's at once";
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), gold + 5);
	player.Pass(0.6f);
	Save("rewards_flying");
	player.Pass(1);
	EXPECT_TRUE(player.Sees(bubble));
	Save("rewards_gathered");

	const Ref<ActorAI> onBoard = FindAny<ActorAI>();
	EXPECT_FALSE(onBoard) << "it shows when the other one has come down";
	player.Click("FenroStaytuned/Root/Frame/Close");
	ASSERT_TRUE(player.PassUntil([] { return bool(FindAny<ActorAI>()); }, 2));
	Save("rewards_dropped");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees(bubble));

	UIBubblesScript::DropBubbles(Flower, 1, Vec3(0));
	EXPECT_THAT(Waiting(), ElementsAre(ElementsAre(Seedling, Seedling, Sprout), ElementsAre(Flower)));
	EXPECT_TRUE(player.PassUntil([&] { return !player.Sees(bubble); }, 2));
}

TEST_F(RewardBubble, CoversNeitherAWindowsNameNorAnythingToTap)
{
	const Object &screen = player.Find("UILoginRoot");
	const auto areaOf = [&](const Object &thing) { return screen.ToLocal(thing, Widget::AreaOfAll(thing)); };
	for (const Vec2 size : {Vec2(1136, 640), {1024, 768}, {1600, 720}, {640, 1136}}) {
		ThisDevice().SetScreenSize(size);
		player.Pass(0.1f);
		for (const enFuncName id : {enFuncName_FenroMarket, enFuncName_FenroBuyDiamond, enFuncName_FenroStaytuned}) {
			OpenWindow(id);
			player.Pass(0.5f);
			UIBubblesScript::AddBubbles(Seedling, 1, Vec3(0));
			player.Pass(1.3f);
			const Object &window = *UIRootCacheManager::GetInstance().Peek()->mObj;
			const std::string what = window.Name() + ToText(int(size.x));
			Save("bubble_" + what);
			const Rect place = areaOf(player.Find(bubble));
			EXPECT_EQ(Common(place, screen.Get<UIRoot>()->ScreenArea()), place) << what;
			EXPECT_TRUE(Common(place, areaOf(player.Find(window.Name() + "/Root/Frame/Title/Label"))).Empty()) << what;
			for (const Ref<Button> &button : window.Find("Root")->GetAllBelow<Button>())
				EXPECT_TRUE(Common(place, areaOf(button->GetObject())).Empty())
					<< what << ": " << button->GetObject().Name();
			UIRootCacheManager::DoClear();
			player.PassUntil([&] { return !player.Sees(bubble); }, 3);
		}
	}
}

TEST_F(RewardBubble, WhatTheServerGivesIsOnlyShown)
{
	FenroStaytunedScript::Open();
	UIBubblesScript::AddBubbleItems(Seedling, 0, 3, Vec3(0), UIBubblesScript::BesideWindow, 0, true);
	player.Pass(1.2f);
	EXPECT_TRUE(player.Sees(std::string(bubble) + "/Right")) << "three are seen";
	Save("rewards_activity");
	EXPECT_THAT(Waiting(), ElementsAre());
	UIBubblesScript::DropMainMap();
	EXPECT_TRUE(player.PassUntil([&] { return !player.Sees(bubble); }, 2));
}

// The board is being rebuilt, or the player is on the way to another one.
TEST_F(RewardBubble, RewardsWaitForTheirMap)
{
	TileMapEditorManager::LoadSceneSync(eMM_MainGame);
	ASSERT_TRUE(player.PassUntil([] { return !TileMapEditorManager::instance || !BoardStands(); }));
	ShopFactory::AddResource({Element(Seedling, 2)}, Vec3(0));
	player.Pass(0.1f);
	ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	player.Pass(1);
	EXPECT_THAT(Waiting(), ElementsAre(ElementsAre(Seedling, Seedling)));
}
