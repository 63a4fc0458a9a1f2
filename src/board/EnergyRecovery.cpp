#include "board/EnergyRecovery.h"

#include "config/PlayerFactory.h"
#include "garden/PlayerMap.h"
#include "model/PlayInfoData.h"

namespace {
constexpr float s_EnergyRecoveryTimer = 180; // seconds for a point
}

void EnergyRecovery::Begin(PlayerMap &map)
{
	mEnergy = map.mode == eMM_MainGame ? eP_Energy : map.mode == eMM_ActivityMap ? eP_ActivityInstanceEnergy : eP_None;
	mTimer = nullptr;
	if (mEnergy != eP_None)
		mTimer = map.timers.CreateProgress(s_EnergyRecoveryTimer, 0, 0, Progress::EnergyRecovery);
	// The timer has run on since the last point, even while the game was closed. That time counts, so the timer is not
	// restarted.
	mIsRecovering = true;
}

int EnergyRecovery::Most() const
{
	return mEnergy == eP_Energy ? PlayerFactory::GetInstance().GetMaxEnergy(PlayInfoData::iCurrentLevel())
								: PlayerFactory::GetActivityMapMaxEnergy();
}

void EnergyRecovery::Update()
{
	BoardCounters &counters = BoardCounters::GetInstance();
	if (!mTimer || !counters.IsKnown(mEnergy) || Most() <= 0)
		return; // the player's data have not arrived yet
	// What the player was given since the last call, for example while the map was loading, is left out here, so that
	// it does not stop the recovery.
	const double before = counters.Get(mEnergy) - counters.TakeGains(mEnergy);
	if (before >= Most()) {
		if (mIsRecovering)
			mTimer->End();
		mIsRecovering = false;
		return;
	}
	if (!mIsRecovering)
		mTimer->Restart();
	mIsRecovering = true;
	int grown = 0;
	for (; mTimer->IsEnd() && before + grown < Most(); grown++)
		mTimer->Continue();
	counters.Add(mEnergy, grown);
	counters.TakeGains(mEnergy);
}

float EnergyRecovery::LeftTime() const
{
	return mTimer && mIsRecovering ? mTimer->LeftTime() : 0;
}
