#include "config/DailyTaskFactory.h"

#include "config/TableOwnerMaking.h"

template class TableOwner<DailyTaskFactory>;

void DailyTaskFactory::Initlize()
{
	LoadTables(mDailyTaskItemDic, mVitalityRewardList, mSignInItemList);
}

std::vector<RecordRef<QVGame::SignInItem>> DailyTaskFactory::GetSignInItemByMonth(int month) const
{
	return mSignInItemList.FindAll([&](const auto &day) { return day.mMonth == month; });
}
