#include "config/WelfareFactory.h"

#include "config/TableOwnerMaking.h"
#include "engine/Log.h"
#include "engine/Text.h"

template class TableOwner<WelfareFactory>;

void WelfareFactory::Initlize()
{
	LoadTables(mActivityItemDic, mActivityTimeItemDic);
}

bool WelfareFactory::CheckIsMapActivity(int activityID)
{
	const auto &row = GetInstance().GetActivityTimeItem(activityID);
	return row && !row->mMapReward.empty();
}

int WelfareFactory::GetMaxProgress(int activityTime) const
{
	const auto &row = GetActivityTimeItem(activityTime);
	return row ? int(Split(row->mActivityReward, '|').size()) : 0;
}

StepProgress WelfareFactory::CurrentActivityTimeProgress(int activityTime, int exp) const
{
	const auto &row = GetActivityTimeItem(activityTime);
	return row ? ProgressOf(ReadStepList(row->mActivityReward), exp) : StepProgress();
}
