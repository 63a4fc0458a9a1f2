#pragma once

#include "engine/Component.h"
#include "engine/PerRun.h"

#include <map>

class ActorAI;

// Manages the board while a board scene is up.
class TileMapEditorManager : public Component {
public:
	inline static Ref<TileMapEditorManager> instance;

	// What the board currently offers: 0 nothing, 1 drops of energy, 2 speeding up for gold, 3 pearl merchants,
	// 4 faster building.
	inline static PerRun<int> s_GenerateCurrentSpecialActivity;

	// Progress of the tasks of the day: which kind, and by how much.
	static void playerDayTaskAdd(int iArchiveType, int iAddCount);

	// The workers on the board, by number.
	const std::map<int, Ref<ActorAI>> &GetAllTuvos() const { return mTuvos; }

private:
	std::map<int, Ref<ActorAI>> mTuvos;

	DESCRIBED(TileMapEditorManager, Component)
};
