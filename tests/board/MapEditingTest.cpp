#include "board/MapEditing.h"

#include "board/BoardTouch.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "garden/SmallBook.h"
#include "garden/rules/Board.h"
#include "support/BoardScene.h"

#include <gtest/gtest.h>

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
