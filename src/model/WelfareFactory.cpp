#include "model/WelfareFactory.h"

#include "engine/Log.h"
#include "engine/Text.h"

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

WelfareFactory::Progress WelfareFactory::CurrentActivityTimeProgress(int activityTime, int exp) const
{
	const auto &row = GetActivityTimeItem(activityTime);
	if (!row)
		return {};
	Progress progress;
	int begin = 0;
	for (const std::string &step : Split(row->mActivityReward, '|')) {
		const std::optional<int> end = TryReadInt(Split(step, '#')[0]); // then come its rewards
		if (!end) {
			LogError("the way through activity " + ToText(activityTime) + " has a step without its number");
			break;
		}
		progress.iCurrentMaxValue = *end - begin;
		progress.iCurrentValue = std::min(exp, *end) - begin;
		if (exp < *end)
			break;
		progress.iCurrentProgress++;
		begin = *end;
	}
	return progress;
}
