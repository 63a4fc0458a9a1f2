#pragma once

#include "engine/PerRun.h"
#include "garden/MapMode.h"

#include <memory>

class PlayerMap;

// The map on which the player is. TileMapEditorManager sets it before the scene of the map is loaded.
struct OpenMap {
	inline static PerRun<eMapMode> m_MapMode;
	inline static PerRun<int> m_ActivityId = -1;
	inline static PerRun<int> m_ActivityBlockSkinId; // how the elements look during an activity

	// The map that the board shows; null until the map has come from the server, and after the player has left it.
	inline static PerRun<std::weak_ptr<PlayerMap>> shown;
	static std::shared_ptr<PlayerMap> Get() { return shown->lock(); }

	static bool IsMainGame() { return m_MapMode == eMM_MainGame; }
	static bool IsInstanceGame() { return m_MapMode == eMM_Instancing1; }
	static bool IsActivityMap() { return m_MapMode == eMM_ActivityMap; }
};
