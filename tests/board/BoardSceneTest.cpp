#include "board/GameElements.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/GameRes.h"
#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_board.h"
#include "records/gs_message.h"
#include "support/PackedGame.h"

#include <gmock/gmock.h>

// The home board with the real pictures, and a small board from the server.
class BoardScene : public PackedGame {
protected:
	BoardScene() : PackedGame("UILogo")
	{
		GameRes::Init();
		TileMapEditorManager::LoadSceneSync(eMM_MainGame);
		player.Pass(0.1f);
	}

	void AnswerWith(const std::vector<std::pair<Cell, int>> &elements)
	{
		LayerGrid empty{45, 45, std::vector<int>(45 * 45)}, layer = empty, areas = empty;
		for (const auto &[cell, element] : elements)
			layer.At(cell.x, cell.y) = element;
		GSProto::SCMessage message;
		message.iCmd = GSProto::CMD_QUERY_PLAYER_DIY_MAP;
		auto &answer = message.scQueryPlayerDIYMap.Make();
		answer.iGameRule = 1000;
		for (const LayerGrid *grid : {&empty, &layer, &areas})
			answer.lstPlayerMap.push_back(GSProto::stPlayerDIYMap{.strMap = PackLayer(*grid)});
		PBNetworkWrapper::mRecvEvent.Raise(message);
		player.Pass(0.3f);
	}

	Board &board() { return *TileMapEditorManager::instance->GetBoard(); }
	Vec2 PlaceOf(Cell cell)
	{
		return Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(
			TileMapEdit::GetTilePos(board().GetLand(), cell)));
	}
};

TEST_F(BoardScene, ThreeAlikeAreCarriedTogetherAndBecomeOne)
{
	AnswerWith({{{20, 21}, 601}, {{19, 21}, 601}, {{23, 22}, 601}, {{25, 21}, 603}, {{22, 24}, 607}, {{19, 24}, 647}});
	ASSERT_TRUE(TileMapEditorManager::instance->GetBoard());
	player.Press(PlaceOf({23, 22}));
	player.MoveTo(PlaceOf({20, 21}));
	player.Pass(0.2f);
	player.SavePicture(testing::TempDir() + "/carry.png");
	player.Release();
	player.Pass(1.5f);
	player.SavePicture(testing::TempDir() + "/combined.png");
	EXPECT_EQ(board().Find(board().At({20, 21}))->element, 602);
	EXPECT_EQ(board().Count(), 4);
	EXPECT_TRUE(TileMapEditorManager::instance->Elements()->GetBlock({20, 21}));
}
