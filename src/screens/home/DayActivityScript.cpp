#include "screens/home/DayActivityScript.h"

#include "config/DailyTaskFactory.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "model/OwnPlayer.h"
#include "screens/home/UIDayTaskRewardItemScript.h"

#include <algorithm>
#include <cmath>

DESCRIBE(DayActivityScript, mProgress, mLabelNum, mChestGrid, mPrefabChest)

namespace {
constexpr int Steps = 50;
constexpr float StepSeconds = 0.02f;
}

void DayActivityScript::ShowActivity()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	ShowChests();
	GetObject().SetActive(profile && mMost > 0);
	if (!profile || mMost <= 0)
		return;
	mActivityNum = profile->mTaskActivity;
	mNumIncStep = (float(mActivityNum) - activityNum) / Steps;
	CancelAllCalls();
	CallEvery<&DayActivityScript::CountOn>(0, StepSeconds);
}

void DayActivityScript::ShowChests()
{
	Object &grid = mChestGrid->GetObject();
	while (grid.ChildCount() > 0)
		DestroyNow(grid.Child(0));
	for (const auto &row : DailyTaskFactory::GetInstance().GetVitalityRewardIDList()) {
		if (row->mNeed <= 0)
			continue;
		const Ref<Object> chest = AddChild(grid, *mPrefabChest);
		chest->SetActive(true);
		chest->Get<UIDayTaskRewardItemScript>()->SetDisPlay(row);
		mMost = std::max(mMost, row->mNeed);
	}
	mChestGrid->LayOut();
}

void DayActivityScript::CountOn()
{
	activityNum += mNumIncStep;
	if (std::abs(float(mActivityNum) - activityNum) <= std::abs(mNumIncStep) / 2) {
		activityNum = float(mActivityNum);
		CancelAllCalls();
	}
	mLabelNum->SetText(ToText(int(activityNum)));
	mProgress->SetValue(activityNum / float(mMost));
}
