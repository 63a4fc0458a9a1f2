#pragma once

#include "board/LandCover.h"
#include "engine/Routine.h"

#include <memory>

// What EVENT_MAP_TREAT_BLOCK carries: a cell has got healing points.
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
	// What is sick shows as soon as the clouds over its land go.
	void ShowSicknessOf(Cell cell);

	// Returns the points that are left over.
	int TreatBlock(Cell cell, int points);
	// The same for whatever is sick, when the player is leaving and sees nothing of it.
	static void TreatUnseen(PlayerMap &map, int points);

private:
	void CureBlock(Cell cell);
	Routine LetCloudsGo(); // holds back windows until a cloud has gone

	std::shared_ptr<PlayerMap> mMap;

	DESCRIBED(TileHealth, LandCover)
};
