#pragma once

#include "engine/Component.h"
#include "engine/PerRun.h"

#include <map>

class ActorAI;

enum eMapMode { eMM_MainGame, eMM_Instancing1, eMM_ActivityMap, eMM_Num };

// Manages the board while a board scene is up.
class TileMapEditorManager : public Component {
public:
	inline static Ref<TileMapEditorManager> instance;

	// What the board currently offers: 0 nothing, 1 drops of energy, 2 speeding up for gold, 3 pearl merchants,
	// 4 faster building.
	inline static PerRun<int> s_GenerateCurrentSpecialActivity;

	// Goes to a board; so far only its scene opens.
	static void LoadSceneSync(eMapMode mode, int activityId = -1);
	// Another player has signed in; so far nothing is known of what the last one has found.
	static void ResetElementFlag() {}

	// Progress of the tasks of the day: which kind, and by how much.
	static void playerDayTaskAdd(int iArchiveType, int iAddCount);

	// The workers on the board, by number.
	const std::map<int, Ref<ActorAI>> &GetAllTuvos() const { return mTuvos; }

private:
	std::map<int, Ref<ActorAI>> mTuvos;

	DESCRIBED(TileMapEditorManager, Component)
};
