#include "config/DailyTaskFactory.h"

void DailyTaskFactory::Initlize()
{
	LoadTables(mDailyTaskItemDic, mVitalityRewardList, mSignInItemList);
}

std::vector<RecordRef<QVGame::SignInItem>> DailyTaskFactory::GetSignInItemByMonth(int month) const
{
	std::vector<RecordRef<QVGame::SignInItem>> days;
	for (const auto &day : mSignInItemList.Rows())
		if (day->mMonth == month)
			days.push_back(day);
	return days;
}
