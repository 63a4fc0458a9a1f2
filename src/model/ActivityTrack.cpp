#include "model/ActivityTrack.h"

#include "core/ServerClock.h"
#include "model/ActivityManager.h"
#include "model/PlayerNotes.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

TrackStep StepAt(const TrackPlace &place, int step)
{
	const bool isReached = step < place.reached;
	TrackStep state{.isTaken = step < place.taken, .isPassTaken = place.hasPass && step < place.passTaken};
	state.canBeTaken = isReached && !state.isTaken;
	state.canPassBeTaken = isReached && place.hasPass && !state.isPassTaken;
	return state;
}

ePropId ExpCounterOf(int activity)
{
	return activity == eAT_Build   ? eP_BuildActivityExp
		   : activity == eAT_Chest ? eP_ChestActivityExp
								   : eP_ActivityInstanceExp;
}

int ActivityOf(ePropId expCounter)
{
	return expCounter == eP_BuildActivityExp      ? int(eAT_Build)
		   : expCounter == eP_ChestActivityExp    ? int(eAT_Chest)
		   : expCounter == eP_ActivityInstanceExp ? ActivityManager::GetCurrentMapActivityID()
												  : 0;
}

StepProgress ProgressIn(int activity)
{
	return WelfareFactory::GetInstance().CurrentActivityTimeProgress(
		activity, BoardCounters::GetInstance().Get(ExpCounterOf(activity)));
}

bool IsFestivalDone(int activity)
{
	return WelfareFactory::CheckIsMapActivity(activity) &&
		   ProgressIn(activity).completed == WelfareFactory::GetInstance().GetMaxProgress(activity);
}

int StepsBetween(int activity, int before, int now)
{
	const WelfareFactory &activities = WelfareFactory::GetInstance();
	return std::max(0, activities.CurrentActivityTimeProgress(activity, now).completed -
						   activities.CurrentActivityTimeProgress(activity, before).completed);
}

bool IsNewRound(std::string_view note, int secondsLeft)
{
	constexpr int HalfADay = ServerClock::Day / 2; // a round ends at midnight, which moves with the time zone
	const int end = int(ServerClock::GetServerTimeS() + secondsLeft);
	if (std::abs(std::int64_t(PlayerNotes::GetNumber(note)) - end) < HalfADay)
		return false;
	PlayerNotes::Set(note, end);
	return true;
}
