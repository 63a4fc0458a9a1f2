#include "model/ActivityTrack.h"

#include "config/WelfareFactory.h"
#include "model/ActivityManager.h"

#include <algorithm>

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

int StepsBetween(int activity, int before, int now)
{
	const WelfareFactory &activities = WelfareFactory::GetInstance();
	return std::max(0, activities.CurrentActivityTimeProgress(activity, now).completed -
						   activities.CurrentActivityTimeProgress(activity, before).completed);
}
