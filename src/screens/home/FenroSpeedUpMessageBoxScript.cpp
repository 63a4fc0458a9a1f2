#include "screens/home/FenroSpeedUpMessageBoxScript.h"

#include "board/TileMapEditorManager.h"
#include "core/GameManager.h"
#include "core/GameTool.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/ShopFactory.h"
#include "platform/AdManager.h"
#include "ui/LocManager.h"

DESCRIBE(FenroSpeedUpMessageBoxScript, Open, mLabelTime, mLabelDiamond, mLabelDiamondSpt, mAdBtn, mStopBtn, mGrid,
	OnPayClick, OnStopClick, OnAdClick)

namespace {
constexpr int FreeText = 505;
constexpr float RewardDelay = 0.5f; // the video has gone by then
}

void FenroSpeedUpMessageBoxScript::Open(bool isNeedStop, bool isNeedAd, float fTime, const OnEventCallBack &callback)
{
	const Ref<FenroSpeedUpMessageBoxScript> box = UIRootCacheManager::GetFunc<FenroSpeedUpMessageBoxScript>();
	if (!box)
		return;
	box->CancelAllCalls();
	box->mCallBack = callback;
	box->mTime = int(fTime);
	box->mIsNeedStop = isNeedStop;
	box->mIsNeedAd = isNeedAd;
	box->mIsPaying = box->mIsAnswered = box->isWatched = false;
	box->CountDown();
	box->CallEvery<&FenroSpeedUpMessageBoxScript::CountDown>(1, 1);
}

void FenroSpeedUpMessageBoxScript::OnDestroyed()
{
	ListenToAd(false);
}

void FenroSpeedUpMessageBoxScript::CountDown()
{
	if (mTime <= 0 || mCallBack.HasLostOwner())
		return Answer(enClickType::enType_YES);
	mTime--;
	SetDisplay();
}

void FenroSpeedUpMessageBoxScript::SetDisplay()
{
	const GameManager::Cost price = GameManager::TimeToCost(mTime);
	mCost = {.iType = GSProto::enAwardType_Prop, .iId = price.currency, .iVal = price.cost};
	mLabelTime->SetText(GameTool::GetFreeChestDscTimeBySecond(mTime));
	mLabelDiamondSpt->SetSprite(price.picture);
	mLabelDiamond->SetText(price.cost > 0 ? ToText(price.cost) : LocManager::GetInstance().GetText(FreeText));
	mStopBtn->SetActive(mIsNeedStop);
	mAdBtn->SetActive(mIsNeedAd && AdManager::GetInstance().IsWorthAVideo(mTime, TileMapEditorManager::IsMainGame()));
	mGrid->GetObject().SetLocalPosition({0, mAdBtn->IsActive() ? -115 : -70, 0});
	mGrid->LayOut();
}

// Once, however often the player taps while the box goes. Whoever has asked may have gone: another board has come.
void FenroSpeedUpMessageBoxScript::Answer(enClickType type)
{
	if (mIsAnswered)
		return;
	mIsAnswered = true;
	isWatched = false;
	CancelAllCalls();
	if (mCallBack.HasLostOwner())
		return CloseUI();
	mCallBack(type);
}

// The reward of a video would be lost.
void FenroSpeedUpMessageBoxScript::CloseUI()
{
	if (isWatched)
		return;
	mIsAnswered = true;
	CancelAllCalls();
	FenroUI::CloseUI();
}

void FenroSpeedUpMessageBoxScript::OnPayClick()
{
	if (mIsPaying || mIsAnswered)
		return;
	mIsPaying = true;
	ShopFactory::RemoveResource({mCost}, [self = Ref(*this), cost = mCost](bool isPaid) {
		if (self)
			self->OnPaid(cost, isPaid);
		else if (isPaid)
			ShopFactory::AddResource({cost}, {});
	});
}

// It can be too late for what was paid: the time has run out meanwhile, or another board has come.
void FenroSpeedUpMessageBoxScript::OnPaid(const GSProto::AwardUnit &cost, bool isPaid)
{
	mIsPaying = false;
	if (!isPaid)
		return;
	if (mIsAnswered || mCallBack.HasLostOwner()) {
		ShopFactory::AddResource({cost}, {});
		return;
	}
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_SPEED_UP);
	Answer(enClickType::enType_YES);
}

void FenroSpeedUpMessageBoxScript::ListenToAd(bool isListening)
{
	auto events = GlobalEventManager::GetInstanceWithoutCreate();
	if (!events)
		return;
	const std::pair<int, EventNotify> happenings[] = {
		{EVENT_GLOBAL_AD_WATCHED, Bind<&FenroSpeedUpMessageBoxScript::HandleAdWatchedEvent>(this)},
		{EVENT_GLOBAL_AD_CLOSED, Bind<&FenroSpeedUpMessageBoxScript::HandleAdClosedEvent>(this)}};
	for (const auto &[event, handler] : happenings) {
		events->UnSubscribeEvent(event, handler);
		if (isListening)
			events->SubscribeEvent(event, handler);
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

void FenroSpeedUpMessageBoxScript::HandleAdWatchedEvent(int, const Value &)
{
	isWatched = true;
}

void FenroSpeedUpMessageBoxScript::HandleAdClosedEvent(int, const Value &)
{
	ListenToAd(false);
	if (isWatched)
		CallLater<&FenroSpeedUpMessageBoxScript::EndAd>(RewardDelay);
}

// There is one video for each opening.
void FenroSpeedUpMessageBoxScript::EndAd()
{
	isWatched = false;
	AdManager::GetInstance().ResetAdCD(AdManager::SpeedAd(TileMapEditorManager::IsMainGame()));
	mTime = std::max(0, mTime - AdManager::SpeedAdTime);
	mIsNeedAd = false;
	SetDisplay();
	mCallBack(enClickType::enType_Reduce);
}
