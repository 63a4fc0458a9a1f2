#include "social/UIAchievementItemScript.h"

#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "screens/home/FenroTaskFinishScript.h"
#include "screens/home/FenroTaskItemScript.h"
#include "screens/home/RewardCells.h"
#include "ui/PersonCard.h"
#include "ui/VornBagItemScript.h"

DESCRIBE(UIAchievementItemScript, mTextureIcon, mLabelName, mLabelDes, mStars, mRewardObj, mRewardCell, mPropressObj,
	mPropressSlider, mLabelPropress, mGetBtn, mCompleteObj, OnReceiveAchievementClick, PlayAnimation)

namespace {
// Returns how many stars are won. An achievement that stands alone has all its stars or none. In a series, the last
// star is for completing the achievement.
int WonStars(const QVGame::AchievementItem &row, bool isDone)
{
	if (isDone)
		return row.mStar;
	return PlayerFactory::GetInstance().IsOneStarAchievementItem(row.mAchievementID) ? 0 : row.mStar - 1;
}
}

void UIAchievementItemScript::SetDisPlay(const RecordRef<GSProto::AchievementItem> &data, bool isOwn)
{
	mData = data;
	const auto &row = PlayerFactory::GetInstance().GetAchievementItem(data->iAchievementID);
	if (!row)
		return;
	const LocManager &texts = LocManager::GetInstance();
	const bool isDone = data->iCurProgress >= row->mMaxProgress;
	const bool isTaken = data->bGetReward;
	mLabelName->SetText(Format(texts.GetText(row->mAchievementTitleID), row->mMaxProgress));
	mLabelDes->SetText(Format(texts.GetText(row->mAchievementDesID), row->mMaxProgress));
	mLabelDes->GetObject().SetActive(row->mIsHide != 1);
	FenroTaskItemScript::ShowIcon(*mTextureIcon, *row);
	mStars->Show(WonStars(*row, isDone), row->mStar);

	mPropressObj->SetActive(!isTaken);
	mPropressSlider->SetValue(float(data->iCurProgress) / float(row->mMaxProgress));
	mLabelPropress->SetText(ToText(data->iCurProgress) + "/" + ToText(row->mMaxProgress));
	mGetBtn->SetActive(isDone && isOwn && !isTaken);
	mCompleteObj->SetActive(isTaken);
	mRewardObj->GetObject().SetActive(!isTaken);
	if (!isTaken)
		rewardCells::Show(*mRewardObj, mRewardCell, row->mReward);
}

void UIAchievementItemScript::PlayAnimation()
{
	if (const auto &row = PlayerFactory::GetInstance().GetAchievementItem(mData ? mData->iAchievementID : 0))
		rewardCells::Fly(*mRewardObj, row->mReward);
}

void UIAchievementItemScript::OnReceiveAchievementClick()
{
	FenroTaskFinishScript::TakeReward(mData->iAchievementID);
}
