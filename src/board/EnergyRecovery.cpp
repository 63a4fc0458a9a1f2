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
	// What the timer says counts from its last end on.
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
		return; // the player's data are still on their way
	if (counters.Get(mEnergy) >= Most()) {
		if (mIsRecovering)
			mTimer->End();
		mIsRecovering = false;
		return;
	}
	if (!mIsRecovering)
		mTimer->Restart();
	mIsRecovering = true;
	int gained = 0;
	for (; mTimer->IsEnd() && counters.Get(mEnergy) + gained < Most(); gained++)
		mTimer->Continue();
	counters.Add(mEnergy, gained);
}

float EnergyRecovery::LeftTime() const
{
	return mTimer && mIsRecovering ? mTimer->LeftTime() : 0;
}
