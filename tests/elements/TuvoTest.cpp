#include "elements/Tuvo.h"
#include "board/BlockDragging.h"
#include "core/GlobalEventManager.h"
#include "elements/ArrowObj.h"
#include "elements/TuvoLayer.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "model/HeroFigures.h"
#include "records/gs_board.h"
#include "records/kept_unsaved.h"
#include "support/BoardScene.h"
#include "support/HomeGame.h"

#include <cmath>
#include <limits>

// Small workers on the home board. Bushes (811) are what they gather from; a picked one is another element (812).
class TuvoTest : public BoardScene {
protected:
	static constexpr int Worker = 701, Bush = 811, PickedBush = 812, Seedling = 601, Egg = 561;

	Ref<Tuvo> Add(Cell cell, int element = Worker)
	{
		Ref<Tuvo> tuvo = TuvoLayer::GetInstance().CreateElementTuvo(element, Vec3(0));
		Put(*tuvo, cell);
		return tuvo;
	}
	void Put(Tuvo &tuvo, Cell cell)
	{
		tuvo.GetObject().SetLocalPosition(boardView::PlaceOf(board().GetLand(), cell));
		tuvo.RestartAI();
	}
	void Give(Tuvo &tuvo, int element)
	{
		tuvo.GetRecord().Change().iCollectedItemID = element;
		tuvo.RestartAI();
	}
	Cell CellOf(const Tuvo &tuvo) { return boardView::CellAt(board().GetLand(), tuvo.GetObject().LocalPosition()); }
	Vec2 PlaceOfTuvo(const Tuvo &tuvo) { return Vec2(camera().WorldToScreen(tuvo.GetObject().Position())); }
	using BoardScene::PlaceOf;
	const std::vector<RecordRef<GSProto::stTuvo>> &Records() { return TileMapEditorManager::instance->GetMap()->tuvos; }
	// Returns how many elements there are: on the board, in bubbles and in the hands of workers.
	int CountAll()
	{
		int count = board().Count();
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			count += bubble->iBlockIDs.size();
		for (const auto &tuvo : Records())
			count += tuvo->iCollectedItemID > 0;
		return count;
	}
};

TEST_F(TuvoTest, GathersByItselfAndBringsWhatItFindsToItsLike)
{
	AnswerWith({{{22, 22}, Bush}, {{18, 20}, 601}, {{18, 24}, 741}, {{26, 24}, 743}, {{22, 25}, 671}, {{26, 20}, 681}});
	const Ref<Tuvo> tuvo = Add({24, 21});
	ASSERT_TRUE(player.PassUntil([&] { return tuvo->Workplace(); }));
	EXPECT_EQ(CellOf(*tuvo), (Cell{22, 22}));
	player.Pass(4);
	player.SavePicture(testing::TempDir() + "/gathers.png");
	ASSERT_TRUE(player.PassUntil([&] { return tuvo->HasCollectedItem(); }, 8));
	EXPECT_EQ(At({22, 22}), PickedBush);
	EXPECT_EQ(tuvo->PetExp(), 1);
	const int found = tuvo->GetRecord()->iCollectedItemID;
	player.Pass(0.5f);
	player.SavePicture(testing::TempDir() + "/carries.png");
	ASSERT_TRUE(player.PassUntil([&] { return !tuvo->HasCollectedItem(); }));
	player.Pass(1);
	int equal = 0;
	for (PieceId piece : board().Pieces())
		equal += board().Find(piece)->element == found;
	EXPECT_EQ(equal, 2);
	EXPECT_EQ(board().Count(), 7);
}

TEST_F(TuvoTest, ThePlayerCarriesItToItsWorkAndCanCallItOff)
{
	AnswerWith({{{20, 20}, Bush}, {{24, 22}, Seedling}});
	const Ref<Tuvo> tuvo = Add({24, 20});
	player.Press(PlaceOfTuvo(*tuvo));
	player.MoveTo(PlaceOf({20, 20}) + Vec2(0, 35)); // the worker hangs below the finger
	player.Pass(0.3f);
	player.SavePicture(testing::TempDir() + "/held.png");
	EXPECT_TRUE(FindAny<ArrowObj>()) << "it says what it would do there";
	player.Release();
	player.Pass(2);
	EXPECT_EQ(tuvo->Workplace(), board().At({20, 20}));
	player.SavePicture(testing::TempDir() + "/sent.png");
	EXPECT_FALSE(FindAny<ArrowObj>());
	// When the player picks up the block, the work ends without a result.
	TileMapEditorManager::instance->GetObject().Get<BlockDragging>()->Select(board().At({20, 20}));
	player.Pass(1);
	EXPECT_TRUE(tuvo->CanUse());
	EXPECT_EQ(CountAll(), 2);
	EXPECT_EQ(At({20, 20}), Bush);
	// A worker that is put down where it has nothing to do is free at once.
	player.Drag(PlaceOfTuvo(*tuvo), PlaceOf({24, 22}) + Vec2(0, 35));
	EXPECT_EQ(CellOf(*tuvo), (Cell{24, 22}));
	EXPECT_TRUE(tuvo->CanUse());
}

TEST_F(TuvoTest, WhatItWouldDoIsNoLongerShownWhenTheMapComesAgain)
{
	AnswerWith({{{20, 20}, Bush}});
	player.Press(PlaceOfTuvo(*Add({24, 20})));
	player.MoveTo(PlaceOf({20, 20}) + Vec2(0, 35));
	player.Pass(0.3f);
	EXPECT_TRUE(player.Sees("ActionHint/xuanzhong_2"));
	AnswerWith({{{20, 20}, Bush}});
	EXPECT_FALSE(player.Sees("ActionHint/xuanzhong_2"));
}

TEST_F(TuvoTest, BuildsUntilItIsToldThatAllIsDone)
{
	auto &site = const_cast<QVGame::ElementItem &>(ElementFactory::GetInstance().KindItem(Bush));
	site.mCollectId.clear();
	site.mBuildBlockId = PickedBush;
	AnswerWith({{{20, 20}, Bush}, {{28, 26}, Bush}});
	const Ref<Tuvo> tuvo = Add({24, 20});
	const PieceId nearest = TuvoLayer::GetInstance().FindBuildBlock(*tuvo);
	EXPECT_EQ(nearest, board().At({20, 20}));
	player.Drag(PlaceOfTuvo(*tuvo), PlaceOf({20, 20}) + Vec2(0, 35));
	player.Pass(20);
	ASSERT_EQ(tuvo->Workplace(), nearest);
	TuvoLayer::GetInstance().FinishBuilding(nearest);
	EXPECT_EQ(At({20, 20}), PickedBush);
	EXPECT_TRUE(tuvo->CanUse());
}

TEST_F(TuvoTest, ADoubleTapCallsTheFirstThatIsFree)
{
	AnswerWith({{{20, 20}, Bush}, {{25, 23}, Bush}});
	const Ref<Tuvo> busy = Add({25, 23}), called = Add({26, 18});
	ASSERT_TRUE(player.PassUntil([&] { return busy->Workplace() || called->Workplace(); }));
	const Ref<Tuvo> free = busy->Workplace() ? called : busy;
	Put(*free, {17, 25});
	const Cell other =
		(busy->Workplace() ? busy : called)->Workplace() == board().At({20, 20}) ? Cell{25, 23} : Cell{20, 20};
	player.Click(PlaceOf(other)); // a note tells that two taps call a worker
	player.Pass(1);
	player.Click(PlaceOf(other));
	player.Pass(0.35f); // a slow double click
	player.Click(PlaceOf(other));
	EXPECT_FALSE(free->CanUse());
	EXPECT_TRUE(player.PassUntil([&] { return free->Workplace() == board().At(other); }, 4));
}

TEST_F(TuvoTest, WhoeverWasCalledToWhatHasGoneIsFreeAgain)
{
	AnswerWith({{{20, 20}, Bush}});
	const Ref<Tuvo> tuvo = Add({26, 24});
	tuvo->StartManualOperation(board().At({20, 20}));
	player.Pass(0.1f);
	EXPECT_FALSE(tuvo->CanUse());
	TileMapEditorManager::instance->Elements()->RemoveBlockAt({20, 20});
	player.Pass(0.1f);
	EXPECT_TRUE(tuvo->CanUse());
}

TEST_F(TuvoTest, ATouchMakesItPutDownWhatItCarries)
{
	AnswerWith({{{20, 20}, Seedling}});
	const Ref<Tuvo> tuvo = Add({24, 22});
	Give(*tuvo, Seedling);
	player.Click(PlaceOfTuvo(*tuvo));
	player.Pass(1);
	EXPECT_EQ(board().Count(), 2);
	EXPECT_FALSE(tuvo->HasCollectedItem());
}

TEST_F(TuvoTest, OnAFullBoardNothingIsLost)
{
	std::vector<std::pair<Cell, int>> elements;
	for (Cell cell; cell.y < 45; cell.y++)
		for (cell.x = 0; cell.x < 45; cell.x++)
			elements.push_back({cell, 605});
	AnswerWith(elements);
	const Ref<Tuvo> tuvo = Add({22, 22});
	Give(*tuvo, Seedling);
	player.Pass(40);
	EXPECT_EQ(CountAll(), 45 * 45 + 1) << "it goes on carrying";
	EXPECT_TRUE(tuvo->HasCollectedItem());
	Put(*tuvo, {22, 22}); // where it can be seen
	player.Click(PlaceOfTuvo(*tuvo));
	player.Pass(0.1f);
	EXPECT_FALSE(tuvo->HasCollectedItem());
	EXPECT_EQ(CountAll(), 45 * 45 + 1) << "it floats in a bubble";
}

// Whatever place was saved, a worker comes back on open land. The record of an unknown worker is kept.
TEST_F(TuvoTest, ComesBackOntoTheBoard)
{
	AnswerWith({});
	auto &records = TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Tuvo).lstTuvo;
	constexpr float none = std::numeric_limits<float>::quiet_NaN();
	board().GetLand().Set({30, 30}, {.area = 102});
	board().GetLand().LockArea(102);
	const std::pair<float, float> places[] = {{12, 30}, {-400, 1e30f}, {none, none}, {44 - 30, 44 - 30}};
	for (const auto &[x, z] : places)
		records.push_back(GSProto::stTuvo{.iBlockID = Worker, .iUID = int(records.size()) + 1, .fPosX = x, .fPosZ = z});
	records.push_back(GSProto::stTuvo{.iBlockID = 799, .iUID = 9});
	player.Pass(0.1f);
	const auto &tuvos = TuvoLayer::GetInstance().Tuvos();
	ASSERT_EQ(tuvos.size(), std::size(places));
	EXPECT_EQ(CellOf(*tuvos[0]), (Cell{32, 14}));
	for (const Ref<Tuvo> &tuvo : tuvos)
		EXPECT_TRUE(board().GetLand().IsOpen(CellOf(*tuvo)));
	EXPECT_EQ(Records().size(), std::size(places) + 1);
}

// On an island of one cell there is nowhere to go.
TEST_F(TuvoTest, WithoutAnywhereToGoItStays)
{
	AnswerWith({});
	for (Cell cell; cell.y < 45; cell.y++)
		for (cell.x = 0; cell.x < 45; cell.x++)
			board().GetLand().Set(cell, {.requiredHealth = cell == Cell{22, 22} ? 0 : -1});
	const Ref<Tuvo> tuvo = Add({24, 20});
	player.Pass(8);
	EXPECT_EQ(CellOf(*tuvo), (Cell{22, 22}));
}

TEST_F(TuvoTest, EggsHatchAndThreeWorkersBecomeABetterOne)
{
	AnswerWith({{{20, 20}, Egg}, {{21, 20}, Egg}, {{24, 20}, Egg}});
	player.Drag(PlaceOf({24, 20}), PlaceOf({21, 20}));
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/hatched.png");
	EXPECT_EQ(board().Count(), 0);
	ASSERT_EQ(Records().size(), 1u);
	const Vec3 hatched = TuvoLayer::GetInstance().Tuvos()[0]->GetObject().Position();
	player.Pass(1);
	EXPECT_EQ(TuvoLayer::GetInstance().Tuvos()[0]->GetObject().Position(), hatched) << "it stays to be seen";
	TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Tuvo).lstTuvo.clear();
	player.Pass(0.1f);

	for (Cell cell : {Cell{20, 22}, {21, 22}, {22, 22}, {25, 22}})
		Add(cell);
	Give(*TuvoLayer::GetInstance().Tuvos()[1], Seedling);
	EXPECT_FALSE(TuvoLayer::GetInstance().CombineTuvo(702));
	EXPECT_TRUE(TuvoLayer::GetInstance().CombineTuvo(Worker));
	player.Pass(0.1f);
	ASSERT_EQ(Records().size(), 2u);
	EXPECT_EQ(Records()[0]->iBlockID, Worker);
	EXPECT_EQ(Records()[1]->iBlockID, 702);
	EXPECT_EQ(board().Count(), 1) << "what one of them carried";
	EXPECT_FALSE(TuvoLayer::GetInstance().CombineTuvo(Worker)) << "one is too few";
}

TEST_F(TuvoTest, FiveEggsAreFiveOfAKindForTheTasks)
{
	constexpr int FiveAtOnce = 10005;
	AnswerWith({{{20, 20}, Egg}, {{21, 20}, Egg}, {{22, 20}, Egg}, {{23, 20}, Egg}, {{26, 20}, Egg}});
	player.Drag(PlaceOf({26, 20}), PlaceOf({23, 20}));
	player.Pass(1);
	EXPECT_EQ(Records().size(), 2u);
	Kept::Unsaved page; // the reports that the server has not heard yet
	TaskReports::GetInstance().Note(page);
	EXPECT_EQ(std::ranges::count(page.reports, FiveAtOnce,
				  [](const std::string &report) { return Decode<GSProto::CMD_IMESSAGELAYER_CS>(report).iParamType; }),
		1);
}

TEST_F(TuvoTest, GoesWithOneHeroAtATime)
{
	AnswerWith({});
	const Ref<Tuvo> tuvo = Add({22, 22});
	EXPECT_TRUE(OpenMap::Get()->HeroEquipTuvo(tuvo->m_UID, 7));
	EXPECT_FALSE(OpenMap::Get()->HeroEquipTuvo(tuvo->m_UID, 8));
	EXPECT_EQ(tuvo->GetEquippedHeroUid(), 7);
	EXPECT_EQ(TuvoLayer::GetInstance().GetHeroWearActorAI(7), Ref<ActorAI>(tuvo));
	EXPECT_FALSE(TuvoLayer::GetInstance().GetHeroWearActorAI(8));
	const Ref<Tuvo> free = Add({23, 22});
	Add({24, 22}, Worker + 1);
	EXPECT_FALSE(heroFigures::IsRoleAdvanceTuvoTip(tuvo->m_UID));
	Add({24, 23});
	EXPECT_TRUE(heroFigures::IsRoleAdvanceTuvoTip(tuvo->m_UID)) << "there are two more";
	EXPECT_FALSE(heroFigures::IsRoleAdvanceTuvoTip(free->m_UID)) << "one of them has a hero";
	constexpr int Best = Worker + 2;
	for (int i = 0; i < 3; i++)
		Add({26, 23}, Best);
	EXPECT_FALSE(heroFigures::IsRoleAdvanceTuvoTip(TuvoLayer::GetInstance().FindTuvo(Best)->m_UID));
	EXPECT_TRUE(OpenMap::Get()->HeroUnquipTuvo(tuvo->m_UID));
	EXPECT_FALSE(tuvo->IsEquipped());
	EXPECT_FALSE(OpenMap::Get()->HeroUnquipTuvo(tuvo->m_UID + 1));
}

// Workers that are still there after a restart.
class TuvoHome : public HomeGame {
protected:
	TuvoHome() : HomeGame(true) {}

	static const std::vector<Ref<Tuvo>> &Tuvos() { return TuvoLayer::GetInstance().Tuvos(); }
};

TEST_F(TuvoHome, ComesBackWithWhatItCarries)
{
	LayOut({{{34, 21}, 811}});
	for (float x : {33.f, 36.f})
		TuvoLayer::GetInstance().CreateElementTuvo(701, {x, 0, 22});
	player.Pass(1);
	Kill();
	Start();
	player.Pass(0.1f);
	ASSERT_EQ(Tuvos().size(), 2u) << "they had just hatched";
	player.SavePicture(testing::TempDir() + "/first.png");
	ASSERT_TRUE(player.PassUntil([] { return Tuvos()[0]->HasCollectedItem() || Tuvos()[1]->HasCollectedItem(); }, 120));
	const int carrying = Tuvos()[1]->HasCollectedItem();
	const int uid = Tuvos()[carrying]->m_UID, found = Tuvos()[carrying]->GetRecord()->iCollectedItemID;
	player.Pass(0.1f);
	Kill();
	Start();
	player.Pass(0.1f);
	ASSERT_EQ(Tuvos().size(), 2u);
	const Ref<Tuvo> tuvo = TuvoLayer::GetInstance().GetActorAIByUUID(uid);
	EXPECT_EQ(tuvo->GetRecord()->iCollectedItemID, found);
	EXPECT_EQ(tuvo->PetExp(), 1);
}
