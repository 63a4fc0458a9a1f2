#include "screens/home/FenroTaskItemScript.h"

#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/ShopItemInfo.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "records/gs_economy.h"
#include "screens/home/FenroTaskInfoScript.h"
#include "ui/VornBagItemScript.h"

#include <algorithm>

DESCRIBE(FenroTaskItemScript, mBagItem, mLabelNum, mProgress, mTweenAlphaFinishArrow, OnClick)

void FenroTaskItemScript::SetDisPlay(const RecordRef<GSProto::AchievementItem> &task)
{
	if (mData && GetObject().IsActive() && TaskID() != task->iAchievementID) {
		mFormer = mData;
		mSorted = Time::Real();
	}
	mData = task;
	UpdateData();
}

void FenroTaskItemScript::UpdateData()
{
	const auto &row = PlayerFactory::GetInstance().GetAchievementItem(TaskID());
	if (!row)
		return;
	const std::string progress = ToText(mData->iCurProgress), goal = "/" + ToText(row->mMaxProgress);
	mLabelNum->SetText(mData->iCurProgress < row->mMaxProgress ? "[ff0000]" + progress + "[-][ffffff]" + goal + "[-]"
															   : "[00ff00]" + progress + goal + "[-]");
	mProgress->SetValue(float(mData->iCurProgress) / std::max(1, row->mMaxProgress));
	ShowIcon(*mBagItem, *row);
}

void FenroTaskItemScript::ShowIcon(VornBagItemScript &cell, const QVGame::AchievementItem &row)
{
	const std::vector<ShopItemInfo> items = ItemFactory::GetInstance().CSVStringToShopItemList(row.mAchievementIcon);
	if (!items.empty())
		cell.SetDisPlay(items[0]);
	else if (!row.mAchievementIcon.empty())
		cell.SetDisPlay({.mEnShopType = GSProto::enShopItemType_Arena, .mTextureIcon = row.mAchievementIcon});
}

void FenroTaskItemScript::UpdateProgress(const RecordRef<GSProto::AchievementItem> &task)
{
	SetDisPlay(task);
	auto &swell = mLabelNum->GetObject().GetOrAdd<ScaleTween>();
	swell.to = Vec3(2);
	swell.duration = 0.5f;
	swell.curve = {{0, 0}, {0.5f, 1}, {1, 0}};
	swell.Restart();
	mTweenAlphaFinishArrow->Restart();
}

void FenroTaskItemScript::OnClick()
{
	constexpr double reactionTime = 1; // seconds until somebody who aims at a task sees that another stands there
	if (const auto &task = Time::Real() - mSorted < reactionTime ? mFormer : mData)
		FenroTaskInfoScript::Open(task->iAchievementID, task->iCurProgress);
}
