#include "screens/home/FenroSpeedUpMessageBoxScript.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/ui/Grid.h"
#include "garden/OpenMap.h"
#include "platform/AdManager.h"
#include "ui/LocLabelScript.h"

DESCRIBE(FenroSpeedUpMessageBoxScript, Open, mText, mAdBtn, mStopBtn, mGrid, OnStopClick, OnAdClick)

namespace {
constexpr int FinishNow = 30849, FinishOrStop = 63216; // numbers of texts
}

void FenroSpeedUpMessageBoxScript::Open(bool isNeedStop, bool isNeedAd, float fTime, const OnEventCallBack &callback)
{
	const Ref<FenroSpeedUpMessageBoxScript> box = UIRootCacheManager::GetFunc<FenroSpeedUpMessageBoxScript>();
	if (!box)
		return;
	box->mIsNeedStop = isNeedStop;
	box->mIsNeedAd = isNeedAd;
	box->isWatched = false;
	box->Begin(int(fTime), callback);
}

void FenroSpeedUpMessageBoxScript::OnDestroyed()
{
	ListenToAd(false);
}

void FenroSpeedUpMessageBoxScript::ShowRest()
{
	SpeedUpOffer::ShowRest();
	mText->Say(mIsNeedStop ? FinishOrStop : FinishNow);
	mStopBtn->SetActive(mIsNeedStop);
	mAdBtn->SetActive(mIsNeedAd && AdManager::GetInstance().IsWorthAVideo(mTime, OpenMap::IsMainGame()));
	mGrid->GetObject().SetLocalPosition({0, mAdBtn->IsActive() ? -115 : -92, 0});
	mGrid->LayOut();
}

void FenroSpeedUpMessageBoxScript::Answer(enClickType type)
{
	isWatched = false;
	SpeedUpOffer::Answer(type);
}

// Stays open while the reward of a video is on its way: otherwise it would be lost.
void FenroSpeedUpMessageBoxScript::CloseUI()
{
	if (isWatched)
		return;
	mIsAnswered = true;
	CancelAllCalls();
	FenroUI::CloseUI();
}

void FenroSpeedUpMessageBoxScript::ListenToAd(bool isListening)
{
	auto events = GlobalEventManager::GetInstanceWithoutCreate();
	if (!events)
		return;
	const EventListener happenings[] = {
		{EVENT_GLOBAL_AD_WATCHED, Bind<&FenroSpeedUpMessageBoxScript::HandleAdWatchedEvent>(this)},
		{EVENT_GLOBAL_AD_CLOSED, Bind<&FenroSpeedUpMessageBoxScript::HandleAdClosedEvent>(this)}};
	for (const EventListener &listener : happenings) {
		events->UnSubscribeEvent(listener);
		if (isListening)
			events->SubscribeEvent(listener);
	}
}

void FenroSpeedUpMessageBoxScript::OnAdClick()
{
	if (mIsAnswered)
		return;
	ListenToAd(true);
	if (!AdManager::GetInstance().ShowAd())
		ListenToAd(false);
}

void FenroSpeedUpMessageBoxScript::HandleAdWatchedEvent()
{
	isWatched = true;
}

void FenroSpeedUpMessageBoxScript::HandleAdClosedEvent()
{
	ListenToAd(false);
	if (isWatched)
		EndAd(); // at once, for the game may end
}

// Shortens the countdown after a video. Only one video is offered for each opening.
void FenroSpeedUpMessageBoxScript::EndAd()
{
	isWatched = false;
	AdManager::GetInstance().ResetAdCD(AdManager::SpeedAd(OpenMap::IsMainGame()));
	mIsNeedAd = false;
	mCallBack(enClickType::enType_Reduce);
	GoOnWith(mTime - AdManager::SpeedAdTime);
}
