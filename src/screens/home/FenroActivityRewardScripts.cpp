#include "screens/home/FenroActivityRewardScripts.h"

#include "config/AwardList.h"
#include "config/TextOf.h"
#include "config/WelfareFactory.h"
#include "engine/PerRun.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/BoardCounters.h"
#include "garden/OpenMap.h"
#include "model/ActivityManager.h"
#include "model/ActivityTrack.h"
#include "model/ShopFactory.h"
#include "ui/PriceFigure.h"
#include "ui/UITextureInfo.h"
#include "windows/enFuncName.h"

DESCRIBE(FenroActivityRewardScript, Open, OpenTask, mIconTra, mLabelNum, mLabelProgress)
DESCRIBE(
	FenroActivityRewardMessageBoxScript, Open, mTextureInfo, mLabelNum, mLabelDiamond, mLabelDes, OnYesClick, OnNoClick)

namespace {
constexpr int StepsDone = 447, BuyNextStep = 459, BuyNextFestivalStep = 466; // numbers of texts

PerRun<int> newSteps = 1; // the steps of which the next note tells

bool IsWaiting()
{
	return UIRootCacheManager::GetInstance().IsToCome(enFuncName_FenroActivityReward);
}
}

void FenroActivityRewardScript::TellSteps(const EventArgs_UIPropertyRefresh &change)
{
	const int type = ActivityOf(change.propkId), now = BoardCounters::GetInstance().Get(change.propkId);
	if (!ActivityManager::GetInstance().IsActivityActive(type) || change.isUI)
		return;
	if (const int steps = StepsBetween(type, now - change.iChangeValue, now); steps > 0) {
		// The last step of a festival brings diamonds, all others energy.
		newSteps = steps + (IsWaiting() && !IsFestivalDone(type) ? *newSteps : 0);
		OpenTask(type);
	}
}

// One note tells of several steps at once.
void FenroActivityRewardScript::OpenTask(int type)
{
	if (!IsWaiting())
		UIRootCacheManager::OpenTask(enFuncName_FenroActivityReward, [=] { Open(type); });
}

void FenroActivityRewardScript::Open(int type)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroActivityRewardScript>())
		window->_Open(type);
}

void FenroActivityRewardScript::_Open(int type)
{
	mIsLast = IsFestivalDone(type);
	mIconTra->SetSprite(!WelfareFactory::CheckIsMapActivity(type) ? "specialActivity1"
						: mIsLast                                 ? "ic_event_Gem"
																  : "ic_event_03 (2)");
	mLabelNum->SetText("x" + ToText(*newSteps * StepBonus));
	mLabelProgress->SetText(
		Format(TextOf(StepsDone), ProgressIn(type).completed, WelfareFactory::GetInstance().GetMaxProgress(type)));
	CancelAllCalls();
	CallLater<&FenroActivityRewardScript::NotifyUIpRropChanged>(0.5f);
}

void FenroActivityRewardScript::NotifyUIpRropChanged()
{
	const ePropId counter = mIsLast ? eP_Diamond : OpenMap::IsActivityMap() ? eP_ActivityInstanceEnergy : eP_Energy;
	ShopFactory::NotifyUIPropChanged(counter, *newSteps * StepBonus, mIconTra->GetObject().Position());
	UIRootCacheManager::HasTold(enFuncName_FenroActivityReward);
}

void FenroActivityRewardScript::CloseUI()
{
	if (!IsCallPending<&FenroActivityRewardScript::NotifyUIpRropChanged>())
		FenroUI::CloseUI();
}

void FenroActivityRewardMessageBoxScript::Open(
	const Award &award, int diamond, const OnEventCallBack &callBack, int type)
{
	const auto window = UIRootCacheManager::GetFunc<FenroActivityRewardMessageBoxScript>();
	if (!window)
		return callBack(enClickType::enType_NO);
	window->mCallBack = callBack;
	window->mTextureInfo->SetDisplay(award.id);
	window->mLabelNum->SetText("x" + ToText(award.value));
	PriceFigure::Of(*window->mLabelDiamond).Show({Diamonds(diamond)});
	window->mLabelDes->SetText(TextOf(WelfareFactory::CheckIsMapActivity(type) ? BuyNextFestivalStep : BuyNextStep));
}

// Keeps the callback, so that the player can answer again: after a no, or after a yes with too few diamonds.
void FenroActivityRewardMessageBoxScript::Answer(enClickType answer)
{
	OnEventCallBack asker = mCallBack;
	if (!AnswerOnce(asker, answer))
		CloseUI();
}
