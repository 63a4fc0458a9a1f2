#include "board/MapEditing.h"

#include "board/BlockDragging.h"
#include "board/BoardTouch.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "garden/PlayerMap.h"
#include "garden/SmallBook.h"
#include "garden/rules/Board.h"
#include "support/BoardScene.h"

#include <gtest/gtest.h>

#include <optional>

TEST(MapEditing, KnowsWhereEverythingCanMove)
{
	const SmallBook book({{201, {}}, {300, {.width = 2, .height = 2}}});
	const struct {
		const char *board;
		int moves;
	} cases[] = {
		{". . .\n. 201 .\n. . .", MapEditing::Left | MapEditing::Right | MapEditing::Up | MapEditing::Down},
		{". .\n. 201", MapEditing::Left | MapEditing::Up}, {"201 .\n. 201", 0}, {"300 . .\n. . .", MapEditing::Right},
		{". .\n. .", 0}, // there is nothing to move
	};
	for (const auto &entry : cases)
		EXPECT_EQ(MapEditing::MovesOf(Board::FromText(entry.board, book)), entry.moves) << entry.board;
}

class MapEditingScene : public BoardScene {};

TEST_F(MapEditingScene, ABlockGoesWithItsPieceAndAnotherOneComesIntoView)
{
	AnswerWith({{{20, 20}, 601}, {{30, 30}, 602}});
	auto &events = GlobalEventManager::GetInstance();
	events.SetEvent(EVENT_MAP_EDIT_REMOVE_ONE_BLOCK, BlockAt({20, 20}));
	EXPECT_FALSE(board().At({20, 20}));
	EXPECT_FALSE(BlockAt({20, 20}));

	events.SetEvent(EVENT_MAP_EDIT_MOVEALL, 1);
	EXPECT_TRUE(board().At({31, 30}));

	events.SetEvent(EVENT_BUILD_BLOCK, 603);
	EXPECT_EQ(board().Count(), 2);
}

TEST_F(MapEditingScene, WhoeverErasesHasNothingInHand)
{
	AnswerWith({{{20, 20}, 601}});
	std::optional<bool> told;
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_MAP_EDIT_ERASE_ON_OFF, EventNotify([&](int, const Value &isOn) { told = *isOn.As<bool>(); }));
	const Ref<BlockDragging> hand = TileMapEditorManager::instance->GetObject().Get<BlockDragging>();
	player.Press(PlaceOf({20, 20}));
	player.MoveTo(PlaceOf({22, 20}));
	ASSERT_TRUE(hand->IsDragBlock());
	const Ref<MapEditing> editing = TileMapEditorManager::instance->GetObject().Get<MapEditing>();
	editing->SetEraseState(true);
	EXPECT_FALSE(hand->IsDragBlock());
	EXPECT_EQ(told, true);
	player.Release();
}

TEST_F(MapEditingScene, ABuildingStaysWhileItsUpgradeGoesOn)
{
	AnswerWith({{{20, 20}, 601}});
	const Ref<MapEditing> editing = TileMapEditorManager::instance->GetObject().Get<MapEditing>();
	for (const bool isUpgrading : {true, false}) {
		editing->m_UpgradingBlock = isUpgrading ? BlockAt({20, 20}) : Ref<Object>();
		player.Click(PlaceOf({20, 20}));
		ASSERT_TRUE(BoardTouch::GetInstance().SelectedBlock());
		GlobalEventManager::GetInstance().SetEvent(EVENT_BUILD_BLOCK_CANCEL);
		EXPECT_EQ(bool(board().At({20, 20})), isUpgrading);
		BoardTouch::GetInstance().ExitSelectBlockState();
	}
}

TEST_F(MapEditingScene, AnElementComesAgainAsTheServerHasPutIt)
{
	LayerGrid put{45, 45, std::vector<int>(45 * 45)};
	for (int x = 3; x < 6; x++)
		put.At(x, 0) = 601;
	design = PackLayer(put);
	AnswerWith({{{4, 0}, 605}, {{5, 0}, 605}});
	Land &land = board().GetLand();
	land.Set({5, 0}, {.area = 9});
	land.LockArea(9);
	for (int x = 2; x < 6; x++)
		MapEditing::PathCreateElementBlock({x, 0});
	EXPECT_EQ(TileMapEditorManager::instance->GetMap()->GetCurDiyMapString().substr(0, 23), "0,0,0,601,605,601,0,0,0")
		<< "what the player has on open ground stays";
}

TEST_F(MapEditingScene, ABlockIsMovedToAFreeCellOnly)
{
	AnswerWith({{{20, 20}, 601}, {{30, 30}, 602}});
	const PieceId piece = board().At({30, 30});
	EXPECT_FALSE(MapEditing::TryMoveSelectedBlockTo(piece, {20, 20}));
	EXPECT_TRUE(MapEditing::TryMoveSelectedBlockTo(piece, {22, 20}));
	EXPECT_EQ(At({22, 20}), 602);
	EXPECT_EQ(board().Count(), 2);
}
