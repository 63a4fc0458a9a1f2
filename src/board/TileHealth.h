#pragma once

#include "board/LandCover.h"
#include "engine/Routine.h"

#include <memory>

// What EVENT_MAP_TREAT_BLOCK carries: a cell that has got healing points.
struct EventArgs_TreatBlock {
	Ref<Object> block; // the cloud over it
	int curValue;
	int maxValue;
	int tx, ty;
};

// Land can be sick. A dark cloud covers each such cell until it has got all the healing points that it needs.
class TileHealth : public LandCover {
public:
	void Show(const std::shared_ptr<PlayerMap> &map);
	// Shows the dark cloud over a sick cell. To be called when the clouds over its land have disappeared.
	void ShowSicknessOf(Cell cell);

	// Gives healing points to a cell, and returns the points that are left over.
	int TreatBlock(Cell cell, int points);
	// Gives healing points to the sick land of a map, without effects: for points that have not arrived when the game
	// ends or another map is shown.
	static void TreatUnseen(PlayerMap &map, int points);

private:
	void CureBlock(Cell cell);
	Routine LetCloudsGo(); // holds back windows until a cloud has gone

	std::shared_ptr<PlayerMap> mMap;

	DESCRIBED(TileHealth, LandCover)
};
