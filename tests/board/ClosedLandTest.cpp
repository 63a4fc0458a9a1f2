#include "board/BlockDescription.h"
#include "board/GameElements.h"
#include "board/Reached.h"
#include "board/TileClouds.h"
#include "board/TileHealth.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "engine/MeshRenderer.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "garden/ElementFactory.h"
#include "garden/MapLimits.h"
#include "garden/OpenMap.h"
#include "model/MarketGoods.h"
#include "model/ShopFactory.h"
#include "screens/economy/FenroMarketItemScript.h"
#include "support/HomeGame.h"
#include "tilemap/OrientedBlock.h"

#include <gmock/gmock.h>
#include <map>
#include <optional>
#include <set>

class ClosedLand : public HomeGame {
protected:
	explicit ClosedLand(int level = 1) : HomeGame(false, false, level) {}

	static int Sticks() { return BoardCounters::GetInstance().Get(eP_MagicStick); }

	void Picture(const std::string &name) { player.SavePicture(testing::TempDir() + "/" + name + ".png"); }
	void Buy(int area)
	{
		const std::string mark = MarkOf(area);
		LookAt(FindObject(mark));
		player.Pass(1.5f);
		Picture(mark);
		player.Click(mark + "/Mist/Btn");
		player.Pass(2);
		Picture(mark + "_opens");
		ASSERT_TRUE(IsOpen(area));
		player.Pass(5);
	}

	static void GiveSticks(int count) { BoardCounters::GetInstance().Add(eP_MagicStick, count); }
	// The magic sticks that the market sells for gold in one day.
	static int SticksForGold(int level)
	{
		int sticks = 0;
		const auto &stall = ShopFactory::GetInstance().GetFenroMaketItemByType(FenroMarket_Special);
		const std::vector<int> levels = Global::SplitToIntArray(stall->mOpenOrder, '#');
		for (int place = 0; place < int(levels.size()) && levels[place] <= level; place++) {
			const std::string column = ShopFactory::GetFenroMaketCell(*stall, place + 1);
			const auto &goods =
				ShopFactory::GetInstance().GetShopItem(marketGoods::ByLevel(column, level, [](int) { return true; }));
			if (goods && goods->mClientCost.starts_with("1#1#"))
				sticks += SticksIn(goods->mItemID) * goods->mCount * goods->mBuyCount;
		}
		return sticks;
	}
	static int SticksIn(int element)
	{
		const std::string &gain = ElementFactory::GetInstance().KindItem(element).mClickEffect;
		const std::vector<int> award = Global::SplitToIntArray(gain, '#');
		return award.size() == 3 && award[1] == eP_MagicStick ? award[2] : 0;
	}
	static std::string MarkOf(int area) { return "unlock_" + std::to_string(area); }
	static OrientedBlock &RuleOf(int area) { return *GameElements::Template(area); }
	void ChangeLevel() { GlobalEventManager::GetInstance().SetEvent(EVENT_LEVEL_CHANGE); }
	bool IsOpen(int area) { return !board().GetLand().LockedAreas().contains(area); }
	void ExpectNothingOverOpenLand()
	{
		for (const Ref<Object> &cloud : FindObject("TileClouds")->Children()) {
			const std::vector<int> place = Global::SplitToIntArray(cloud->Name(), '_');
			ASSERT_EQ(place.size(), 2u) << cloud->Name();
			EXPECT_FALSE(board().GetLand().IsUnlocked({place[0], place[1]})) << cloud->Name();
		}
	}
};

TEST_F(ClosedLand, WhoHasNoWayToSticksIsToldWhatTheyAreFor)
{
	LookAt(FindObject(MarkOf(108)));
	const std::vector<Cell> mist = board().GetLand().CellsOf(108);
	player.Click(PlaceOf(mist[mist.size() / 2]));
	player.Pass(0.8f);
	Picture("no_sticks");
	const std::string words = player.Read("SampleTips");
	EXPECT_TRUE(player.Sees("SampleTips"));

	constexpr int Star = 671;
	LayOut({{{34, 21}, Star}});
	LookAt(FindObject(MarkOf(108)));
	player.Click(PlaceOf(mist[mist.size() / 2]));
	player.Pass(0.8f);
	Picture("a_star_gives_some");
	EXPECT_TRUE(player.Sees("SampleTips"));
	EXPECT_NE(player.Read("SampleTips"), words) << "one that lies here is shown, and how it gives more";
}

TEST_F(ClosedLand, LandOpensForSticksAndWaitsForWhatItAsksFor)
{
	GiveSticks(12);
	Buy(108);
	EXPECT_EQ(Sticks(), 7);
	player.Click(PlaceOf(board().GetLand().CellsOf(102).back()));
	player.Pass(0.8f);
	Picture("tapped");
	EXPECT_TRUE(player.Sees("SampleTips")) << "the clouds say what they wait for";

	const Cell basket = Near({22, 28}, 2901).at(0);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(basket));
	player.Click(PlaceOf(basket));
	player.Pass(2);
	EXPECT_EQ(Sticks(), 12);
	const std::string before = board().ToText();
	Kill();
	Start();
	EXPECT_EQ(board().ToText(), before);
	EXPECT_EQ(Sticks(), 12);
	EXPECT_TRUE(IsOpen(108));
	EXPECT_FALSE(IsOpen(102));
}

TEST_F(ClosedLand, CloudsBesideOpenedLandDrawBackAtOnceAndNotWhenTheGameStartsAgain)
{
	const auto clouds = [] {
		std::map<std::string, std::pair<float, float>> looks;
		for (const Ref<Object> &cloud : FindObject("TileClouds")->Children())
			looks[cloud->Name()] = {
				cloud->LocalScale().x, cloud->GetBelow<MeshRenderer>(true)->material.GetColor("_TintColor").r};
		return looks;
	};
	GiveSticks(5);
	Buy(108);
	const auto seen = clouds();
	Kill();
	Start();
	EXPECT_EQ(seen, clouds());
}

TEST_F(ClosedLand, ASignOverALakeSpeaksForTheLandAroundIt)
{
	seesWindows = true;
	RuleOf(105).m_UnlockLevel = 2;
	ChangeLevel();
	const Ref<Object> sign = FindObject(MarkOf(105) + "/First");
	LookAt(sign);
	const Vec2 place(TileMapEditorManager::instance->EditCamera()->WorldToScreen(sign->Position()));
	player.Click(place);
	player.Pass(1);
	Picture("sign_over_lake");
	EXPECT_TRUE(player.Sees("FenroUnLockFenroTip"));
}

TEST_F(ClosedLand, ASignSpeaksForItsLandAlsoWhereItStandsOverOther)
{
	const Ref<Object> sign = FindObject(MarkOf(102) + "/Level");
	LookAt(sign);
	std::set<std::string> words;
	for (const float aside : {0.45f, -0.45f}) {
		player.Click(Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(sign->ToWorld({aside, 0, 0}))));
		player.Pass(0.8f);
		words.insert(player.Read("SampleTips"));
	}
	EXPECT_THAT(words, testing::SizeIs(1));
}

class ClosedLandAtLevelNine : public ClosedLand {
protected:
	ClosedLandAtLevelNine() : ClosedLand(9) {}
};

TEST_F(ClosedLandAtLevelNine, TheCountOfSticksOverALakeSpeaksForTheLandAroundIt)
{
	const Ref<Object> count = FindObject(MarkOf(106) + "/Mist/Count");
	LookAt(count);
	player.Click(Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(count->Position())));
	player.Pass(0.8f);
	Picture("count_over_lake");
	EXPECT_TRUE(player.Sees("SampleTips"));
}

// Only a player who has too few sticks is led to where he can get some.
TEST_F(ClosedLand, ATapBesideTheButtonThatOpensLandKeepsTheView)
{
	LayOut({{{37, 22}, 671}}); // too far away to be seen from there
	const auto &mist = board().GetLand().CellsOf(108);
	auto tapMovesTheView = [&] {
		const Ref<Object> sign = FindObject(MarkOf(108));
		LookAt(sign);
		const Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
		const Vec3 view = camera->GetObject().Position();
		const Vec2 beside = Vec2(camera->WorldToScreen(sign->Position())) - Vec2(0, 150);
		player.Click(PlaceOf(
			*std::ranges::min_element(mist, {}, [&](Cell cell) { return glm::distance(PlaceOf(cell), beside); })));
		player.Pass(1);
		return camera->GetObject().Position() != view;
	};
	EXPECT_TRUE(tapMovesTheView());
	GiveSticks(12);
	EXPECT_FALSE(tapMovesTheView());
}

TEST_F(ClosedLand, APressThatIsMeantForSomethingElsePaysForNoLand)
{
	GiveSticks(5);
	LookAt(FindObject(MarkOf(108)));
	const Vec2 button = player.PlaceOf(MarkOf(108) + "/Mist/Btn");
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, Vec2(0, 0.08f));
	player.Pass(0.1f);
	player.Click(button);
	player.Pass(1);
	EXPECT_EQ(Sticks(), 5);
	player.Click(MarkOf(108) + "/Mist/Btn");
	player.Pass(1);
	EXPECT_EQ(Sticks(), 0);
}

// This holds even for a player who never combines five at once and taps each star as it is. The sticks that the earlier
// lands have not brought can be bought in the market for gold.
TEST_F(ClosedLand, NobodyGetsStuckOnTheHomeMap)
{
	constexpr int LongestSaving = 5; // days
	const ElementFactory &elements = ElementFactory::GetInstance();
	const Land &land = board().GetLand();
	std::map<int, int> counts;
	std::set<int> found;
	int sticks = Sticks();
	for (int area : {101, 108, 102, 103, 109, 110, 104, 105, 106, 107, 112, 113, 114}) {
		// The sticks that two of the tasks bring.
		sticks += area == 108 || area == 103 ? 5 : 0;
		if (area > 101) {
			EXPECT_THAT(found, testing::IsSupersetOf(RuleOf(area).m_UnlockBlockId)) << area;
			EXPECT_LT(RuleOf(area).m_UnlockLevel, MapLimits::LevelLock()) << area;
			sticks -= RuleOf(area).m_UnlockRequireMagicStick;
			EXPECT_GE(sticks, -LongestSaving * SticksForGold(RuleOf(area).m_UnlockLevel)) << area;
			sticks = std::max(sticks, 0);
		}
		for (PieceId piece : board().Pieces()) {
			const Cell cell = board().Find(piece)->area.anchor;
			if (land.At(cell).area == area && land.IsHealed(cell))
				counts[board().Find(piece)->element]++;
		}
		for (auto &[element, count] : counts) {
			if (count > 0)
				found.insert(element);
			const QVGame::ElementItem &row = elements.KindItem(element);
			if (const int gain = SticksIn(element))
				sticks += std::exchange(count, 0) * gain;
			else if (row.mNextId > 0)
				counts[row.mNextId] += std::exchange(count, count % 3) / 3;
		}
	}
	EXPECT_TRUE(found.contains(645));
}

TEST_F(ClosedLand, WhatIsSaidOfCloudsIsWhatTheyWaitFor)
{
	constexpr std::string_view element = "2#"; // begins a description that names the element for which the land waits
	for (int area = 102; area < 140; area++) {
		const auto &row = ElementFactory::GetInstance().ElementItem(area);
		if (row && row->mOnClickDes.starts_with(element)) {
			EXPECT_THAT(
				RuleOf(area).m_UnlockBlockId, testing::Contains(TryReadInt(row->mOnClickDes.substr(element.size()))))
				<< area;
		} else if (row && RuleOf(area).m_UnlockLevel > 1) {
			ShowClickDes(row->mOnClickDes, area);
			player.Pass(0.1f);
			EXPECT_THAT(player.Read("SampleTips"), testing::HasSubstr(std::to_string(RuleOf(area).m_UnlockLevel)));
		}
	}
}

TEST_F(ClosedLand, ADescriptionShowsTheElementsThatItNames)
{
	ShowClickDes("3#63604#603#604", 0);
	player.Pass(0.1f);
	EXPECT_TRUE(player.Sees("TileMapSampleTips/Context/Rows/Picture"));
}

TEST_F(ClosedLand, EachAreaShowsWhatItWaitsFor)
{
	MapLimits::InitMapLockLevel("3#23#12");
	MapLimits::InitMapLockLevel("30"); // incomplete, and so ignored
	EXPECT_EQ(MapLimits::s_ShopNum, 12);
	GiveSticks(10);
	RuleOf(102).m_UnlockLevel = 2; // two levels ahead are shown
	RuleOf(102).m_UnlockBlockId = {603};
	RuleOf(103).m_UnlockLevel = 3;    // above the highest level that opens land
	RuleOf(104).m_UnlockLevel = 4;    // too many levels ahead
	RuleOf(105).m_UnlockBlockId = {}; // dearer than what the player has
	RuleOf(105).m_UnlockRequireMagicStick = 11;
	RuleOf(106).m_UnlockBlockId = {603, 623, 643};
	for (int area : {105, 106, 107})
		RuleOf(area).m_UnlockLevel = 1;
	RuleOf(107).m_UnlockBlockId = {601};
	RuleOf(107).m_UnlockRequireMagicStick = 0;
	ChangeLevel();

	for (const std::string part :
		{"102/Level/lock", "102/First/lock", "103/Level/lock", "105/Mist/Count", "106/Third/lock"})
		EXPECT_TRUE(player.Sees("unlock_" + part)) << part;
	for (const std::string part : {"102/Mist", "103/First", "104", "105/Mist/Btn", "106/Level", "107"})
		EXPECT_FALSE(player.Sees("unlock_" + part)) << part;
	EXPECT_TRUE(IsOpen(107)) << "what is free opens by itself";
	EXPECT_EQ(Sticks(), 10);

	BoardCounters::GetInstance().Add(eP_MagicStick, 1);
	EXPECT_TRUE(player.Sees("unlock_105/Mist/Btn"));
	for (int area : {102, 103, 105, 106}) {
		LookAt(FindObject(MarkOf(area)));
		Picture("waits_" + std::to_string(area));
	}
}

TEST_F(ClosedLand, OfAnotherPlayerIsAsOpenAsHeHasCome)
{
	RuleOf(104).m_UnlockLevel = 9;
	RuleOf(104).m_UnlockBlockId = {};
	EXPECT_FALSE(TileClouds::IsBlockCanUnlock(104));
	TileMapEditorManager::instance->SetGuestState(true, 9);
	EXPECT_TRUE(TileClouds::IsBlockCanUnlock(104));
}

// The test presses the button twice while the clouds still turn into mist, and carries an element out from under them.
TEST_F(ClosedLand, NothingOfTheCloudsStaysBehind)
{
	RuleOf(103).m_UnlockLevel = 1;
	ChangeLevel();
	player.Pass(0.5f);
	GiveSticks(12);
	TileMapEditorManager::instance->Clouds()->RequstUnlockBlock(103);
	TileMapEditorManager::instance->Clouds()->RequstUnlockBlock(103);
	EXPECT_EQ(Sticks(), 7);
	const Ref<TileMapEdit> elements = TileMapEditorManager::instance->Elements();
	const PieceId carried = board().At(Near({19, 16}, 621).at(0));
	const Cell home = *board().NearestFreeSpot({32, 22}, 1, 1);
	elements->Drop(carried, home);
	ASSERT_EQ(board().At(home), carried);
	player.Pass(6);
	ExpectNothingOverOpenLand();
	for (PieceId piece : board().Pieces()) {
		if (!board().IsOpen(piece))
			continue;
		const Ref<Object> shown = elements->BlockOf(piece)->Get<BlockSet>()->currentObject;
		EXPECT_EQ(shown->GetBelow<MeshRenderer>()->material.Shader(), "Legacy Shaders/Particles/Alpha Blended")
			<< board().Find(piece)->element;
	}
}

class ClosedLandAtLevelFive : public ClosedLand {
protected:
	ClosedLandAtLevelFive() : ClosedLand(5) {}
};

// The element that a land waits for may be found just while the board is laid out. Such land was once covered twice.
TEST_F(ClosedLandAtLevelFive, LandThatWasPaidForHasNoSecondMist)
{
	constexpr int LongBeach = 104, WantedThere = 643;
	const Ref<TileClouds> clouds = TileMapEditorManager::instance->Clouds();
	clouds->Prepare(OpenMap::Get());
	reached::Find(WantedThere);
	clouds->Show();
	player.Pass(3);
	GiveSticks(28);
	Buy(LongBeach);
	ExpectNothingOverOpenLand();
}

TEST_F(ClosedLand, EachBoardHasACoverOfItsOwn)
{
	struct {
		eMapMode mode;
		const char *cover;
	} boards[] = {{eMM_MainGame, "cloud_"}, {eMM_Instancing1, "jungle_"}, {eMM_ActivityMap, "evening_"}};
	for (const auto &[mode, cover] : boards) {
		TileMapEditorManager::LoadSceneSync(mode);
		player.Pass(0.1f);
		ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
		player.Pass(2);
		Picture(std::string("board_") + cover);
		std::map<std::string, int> seen;
		for (const Camera *camera : Camera::All())
			for (const DrawList::Shown &shown : camera->Shown().Entries())
				for (const auto &other : boards)
					seen[other.cover] += shown.name.starts_with(other.cover);
		for (const auto &other : boards)
			EXPECT_EQ(seen[other.cover] > 0, other.mode == mode) << other.cover << " over " << mode;
	}
}

TEST_F(ClosedLand, WhatIsSickShowsWhenTheCloudsOverItGo)
{
	const Land &land = board().GetLand();
	std::optional<Cell> sick;
	for (int area : land.LockedAreas())
		for (Cell cell : land.CellsOf(area))
			if (!land.IsHealed(cell) && board().At(cell))
				sick = cell;
	ASSERT_TRUE(sick);
	const Ref<TileHealth> clouds = TileMapEditorManager::instance->Health();
	EXPECT_FALSE(clouds->At(*sick)) << "it lies under those that close the land";
	seesWindows = true;
	DescribeLand(*sick);
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("FenroLandscape")) << "nobody can heal it yet";
	const int area = land.At(*sick).area;
	RuleOf(area).m_UnlockLevel = 1;
	RuleOf(area).m_UnlockBlockId.clear();
	GiveSticks(RuleOf(area).m_UnlockRequireMagicStick);
	TileMapEditorManager::instance->Clouds()->RequstUnlockBlock(area);
	player.Pass(5);
	EXPECT_TRUE(clouds->At(*sick));
	UIRootCacheManager::DoClear();
	player.Pass(4);
	const Ref<Object> hidden = TileMapEditorManager::instance->Elements()->GetBlock(*sick);
	LookAt(hidden);
	player.Click(Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(hidden->Position())));
	player.Pass(0.8f);
	EXPECT_TRUE(player.Sees("FenroLandscape"));
	EXPECT_FALSE(player.Sees("SampleTips")) << "of what nobody sees";
	clouds->TreatBlock(*sick, land.At(*sick).requiredHealth);
	const Ref<Object> shown = hidden->Get<BlockSet>()->currentObject;
	EXPECT_TRUE(shown->Find("Picture")->Get<ScaleTween>()->IsEnabled()) << "it breathes, like all that can be used";
}

// An element on the first land is a discovery, and each discovery checks again which lands open.
TEST_F(ClosedLand, OfTwoThatOpenAtOnceEachOpensOnce)
{
	constexpr int Meadow = 109, SickLand = 110;
	RuleOf(Meadow).m_UnlockLevel = RuleOf(SickLand).m_UnlockLevel = 1;
	ChangeLevel();
	player.Pass(5);
	EXPECT_EQ(std::ranges::count(OpenMap::Get()->openAreas, SickLand), 1);
	const Ref<TileHealth> clouds = TileMapEditorManager::instance->Health();
	const Cell sick = *board().GetLand().NextSick();
	ASSERT_TRUE(clouds->At(sick));
	clouds->TreatBlock(sick, board().GetLand().At(sick).requiredHealth);
	EXPECT_FALSE(clouds->At(sick)) << "it was the only one there";
}

TEST_F(ClosedLand, CloudsCanBeLaidAndTheNextOneFound)
{
	const Ref<TileClouds> clouds = TileMapEditorManager::instance->Clouds();
	ASSERT_TRUE(clouds->FindTaskCloud());
	EXPECT_EQ(clouds->FindTaskCloud()->Name(), MarkOf(108)) << "that of the lowest level";
	EXPECT_TRUE(clouds->IsBlockUnlockedBak(101));
	EXPECT_FALSE(clouds->IsBlockUnlockedBak(102));

	constexpr int New = 115;
	const Cell cell = *board().NearestFreeSpot({32, 22}, 1, 1);
	ASSERT_TRUE(board().GetLand().IsUnlocked(cell));
	EXPECT_TRUE(clouds->PathCreateCouldBlockAt(cell, New));
	EXPECT_TRUE(clouds->At(cell));
	EXPECT_FALSE(board().GetLand().IsUnlocked(cell));
}
