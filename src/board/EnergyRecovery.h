#pragma once

#include "engine/Ref.h"
#include "garden/BoardCounters.h"

class PlayerMap;
class Progress;

// Energy comes back by itself, one point after the other, up to what the player can have at most. It does so while the
// game is closed, too. The home map and the activity map each have an energy of their own; the instance map has none.
class EnergyRecovery {
public:
	void Begin(PlayerMap &map);
	void Update();
	// Seconds until the next point; 0 while none is to come.
	float LeftTime() const;

private:
	int Most() const;

	ePropId mEnergy = eP_None;
	Ref<Progress> mTimer;
	bool mIsRecovering = false;
};
