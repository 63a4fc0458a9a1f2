#pragma once

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "engine/Camera.h"
#include "garden/LayerText.h"
#include "login/GameRes.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_board.h"
#include "records/gs_message.h"
#include "support/PackedGame.h"

#include <utility>
#include <vector>

// The home board with the real pictures; the test gives the server's answers.
class BoardScene : public PackedGame {
protected:
	BoardScene() : PackedGame("UILogo")
	{
		GameRes::Init();
		TileMapEditorManager::LoadSceneSync(eMM_MainGame);
		player.Pass(0.1f);
	}

	// Sends the game a map as the server does: open land with these elements, and sea, on which nothing can stand.
	void AnswerWith(const std::vector<std::pair<Cell, int>> &elements, eMapMode mode = eMM_MainGame,
		const std::vector<Cell> &sea = {})
	{
		constexpr int Sea = 150;
		const int size = mapKinds[mode].size;
		LayerGrid empty{size, size, std::vector<int>(size * size)}, layer = empty, ground = empty;
		for (Cell cell : sea)
			ground.At(cell.x, cell.y) = Sea;
		for (const auto &[cell, element] : elements)
			layer.At(cell.x, cell.y) = element;
		GSProto::SCMessage message;
		message.iCmd = GSProto::CMD_QUERY_PLAYER_DIY_MAP;
		auto &answer = message.scQueryPlayerDIYMap.Make();
		answer.iGameRule = GameRuleOf(mode);
		answer.strMapElement = design;
		for (const LayerGrid *grid : {&ground, &layer, &empty})
			answer.lstPlayerMap.push_back(GSProto::stPlayerDIYMap{.strMap = PackLayer(*grid)});
		PBNetworkWrapper::mRecvEvent.Raise(message);
		player.Pass(0.3f);
		if (mode == eMM_MainGame)
			camera().GetObject().SetPosition({22, 40, 23}); // above the middle
	}

	std::string design; // what the server has put on the land, packed
	Board &board() { return *TileMapEditorManager::instance->GetBoard(); }
	int At(Cell cell) { return board().At(cell) ? board().Find(board().At(cell))->element : 0; }
	Camera &camera() { return *TileMapEditorManager::instance->EditCamera(); }
	Vec2 PlaceOf(Cell cell) { return Vec2(camera().WorldToScreen(boardView::PlaceOf(board().GetLand(), cell))); }
	Ref<Object> BlockAt(Cell cell) { return TileMapEditorManager::instance->Elements()->GetBlock(cell); }
};
