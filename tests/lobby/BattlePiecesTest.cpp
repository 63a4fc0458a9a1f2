#include "config/ShopItemInfo.h"
#include "engine/Template.h"
#include "engine/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/cells/RankCells.h"
#include "lobby/cells/RoomRecords.h"
#include "lobby/cells/UIDeploy.h"
#include "lobby/cells/VornNumAnimationScript.h"
#include "login/CurrentBattle.h"
#include "records/gs_battle_room.h"
#include "records/gs_economy.h"
#include "support/HomeScreen.h"
#include "ui/VornBagItemScript.h"

// Parts of the battle windows, each tested alone.
class BattlePiecesTest : public HomeScreen {
protected:
	// Makes an object from a template of the game, among the windows.
	Object &Put(std::string_view name)
	{
		return *AddChild(player.Find("UIRootCache"), AssetBundleMgr::GetAssetObject(BundleKind::Ui, name).Template());
	}
};

TEST_F(BattlePiecesTest, ACounterCountsUpAndFallsAtOnce)
{
	Object &object = NewObject("Counter");
	object.Add<Label>();
	auto &counter = object.Add<VornNumAnimationScript>();
	const Ref<Label> label = object.Get<Label>();
	object.SetActive(false);
	object.SetActive(true);
	counter.SetNum(10, 0, true, 0);
	EXPECT_EQ(label->Text(), "10") << "the first one does not count";

	counter.SetNum(40, 0, false, 0);
	player.Pass(0.35f);
	const int shown = std::stoi(label->Text());
	EXPECT_GT(shown, 10);
	EXPECT_LT(shown, 30);
	counter.SetNum(40, 0, false, 0); // it is counting to 40 already
	EXPECT_EQ(label->Text(), std::to_string(shown));
	player.Pass(1);
	EXPECT_EQ(label->Text(), "40");

	counter.SetNum(5, 0, false, 0);
	EXPECT_EQ(label->Text(), "5");
	counter.SetNum(500, 0, false, 0);
	player.Pass(0.3f);
	object.SetActive(false);
	EXPECT_EQ(label->Text(), "500") << "who looks again sees the end";

	counter.PlayAnimation(0, 12.5, 0, 0, false);
	player.Pass(1.3f);
	EXPECT_EQ(label->Text(), "12.5");
}

TEST_F(BattlePiecesTest, AGroupHasOneClock)
{
	Ref<UIDeploy> clocks[3];
	for (Ref<UIDeploy> &clock : clocks) {
		clock = NewObject("Clock").Add<UIDeploy>();
		clock->GetObject().SetActive(false);
	}
	auto begins = [&](int clock, int group) {
		clocks[clock]->BeginCountDown(group, 2, true);
		return clocks[clock]->GetObject().IsActive();
	};
	EXPECT_TRUE(begins(0, 5));
	EXPECT_FALSE(begins(1, 5)) << "the group has one";
	EXPECT_TRUE(begins(1, 6)) << "it was refused, and is free for another group";
	player.Pass(2.2f);
	EXPECT_FALSE(clocks[0]->GetObject().IsActive());
	EXPECT_TRUE(begins(0, 5));
	DestroyNow(Ref<Object>(clocks[0]->GetObject()));
	EXPECT_TRUE(begins(2, 5)) << "a clock that is gone leaves its group free";
}

// Lists use their rows again for other players.
TEST_F(BattlePiecesTest, ARowKeepsNothingOfTheLastPlayer)
{
	Object &object = Put("PlayerRankRow");
	const Ref<VornPlayerItemScript> row = object.Get<VornPlayerItemScript>();
	const Vec3 head = object.Find("Head")->LocalPosition();
	const Ref<Label> name = object.Find("Head/Name")->Get<Label>();
	const Color color = name->color;
	const GSProto::RankPlayerInfo first{.strName = "Mia", .iRankPos = 1, .iRankData = 9, .bTokenChestValue = true};
	const GSProto::RankPlayerInfo second{.strName = "[b]Tom[-]", .iRankData = 8};
	row->SetDisPlay(0, RecordRef<GSProto::RankPlayerInfo>(first), false, CupRankingMode, true, true, 3);
	player.Pass(0.2f);
	EXPECT_NE(name->Text(), "Mia") << "light runs over the name";
	EXPECT_TRUE(object.Find("Up")->IsActive());

	row->SetDisPlay(1, RecordRef<GSProto::RankPlayerInfo>(second), false, ActivityMode, false, false, 0);
	player.Pass(0.2f);
	EXPECT_EQ(name->Text(), "[b]Tom[-]");
	EXPECT_FALSE(name->hasMarkup) << "names are shown as they are written";
	EXPECT_EQ(name->color, color);
	EXPECT_EQ(object.Find("Head")->LocalPosition(), head);
	EXPECT_EQ(object.Find("Rank")->Get<Label>()->Text(), "") << "no rank";
	for (const char *part : {"Up", "Down", "Equal", "Cup", "Season"})
		EXPECT_FALSE(object.Find(part)->IsActive()) << part;
}

TEST_F(BattlePiecesTest, TheRuleSaysWhichRankCounts)
{
	const GSProto::RoomMember mia{.iMemberID = 4,
		.strName = "Mia",
		.segmentInfo = GSProto::AccountSegment{.iSegment = 2, .iCup = 70, .iTeamSegment = 3},
		.bOwner = true,
		.iSide = 1};
	const std::pair<int, int> ranks[] = {{GSProto::enRoomGameRule_OnePKOne, 2}, {GSProto::enRoomGameRule_Team, 3},
		{GSProto::enRoomGameRule_WarOfDeath, 0}};
	for (const auto &[rule, rank] : ranks) {
		currentBattle->rule = rule;
		const BattlePlayerItem place(mia);
		EXPECT_EQ(place.mDuanweiID, rank) << rule;
		EXPECT_EQ(place.mScore, 70);
	}
}

TEST_F(BattlePiecesTest, AHeroLooksAsGoodAsHeHasBecome)
{
	Object &object = Put("BagItem");
	const Ref<VornBagItemScript> cell = object.Get<VornBagItemScript>();
	auto shown = [&](const char *path) { return std::string(object.Find(path)->Get<Sprite>()->SpriteName()); };
	auto stars = [&] {
		int count = 0;
		for (const Ref<Object> &star : object.Find("Root/Hero/Stars")->Children())
			count += star->IsActive();
		return count;
	};
	cell->SetDisPlay({.mID = 1, .mEnShopType = GSProto::enShopItemType_Tank, .mOwnCount = 1});
	EXPECT_EQ(stars(), 1);
	cell->SetDisPlay({.mID = 1, .mEnShopType = GSProto::enShopItemType_Tank, .iQuilty = 3, .mOwnCount = 1});
	EXPECT_EQ(stars(), 3);
	EXPECT_EQ(shown("Root/Hero"), "bg_item_lv5");
	EXPECT_EQ(shown("Root/Hero/Ground"), "bg_hero1") << "as he came";
	Save("hero_reward");
	cell->SetDisPlay({.mID = 601, .mEnShopType = GSProto::enShopItemType_Element, .mOwnCount = 2});
	EXPECT_FALSE(object.Find("Root/Hero")->IsActive());
}
