#include "screens/home/FenroAdvertisingScript.h"

#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "elements/BubbleOffer.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "model/ElementNames.h"
#include "platform/AdManager.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroAdvertisingScript, Open, mItems, mTextureInfos, mLabelNames, mBtnObj, mLabelLoading, OnAdvertisingClick)

namespace {
constexpr float SlotWidth = 210;
}

void FenroAdvertisingScript::Open(Ref<ActorAI> actor, const std::vector<int> &iBlockIDList)
{
	if (Ref<FenroAdvertisingScript> window = UIRootCacheManager::GetFunc<FenroAdvertisingScript>())
		window->Show(actor, iBlockIDList);
}

void FenroAdvertisingScript::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_GLOBAL_AD_WATCHED, Bind<&FenroAdvertisingScript::HandleAdWatchedEvent>(this));
	events.SubscribeEvent(EVENT_GLOBAL_AD_CLOSED, Bind<&FenroAdvertisingScript::HandleAdCloseEvent>(this));
}

void FenroAdvertisingScript::Show(Ref<ActorAI> actor, const std::vector<int> &iBlockIDList)
{
	if (mActorAI != actor)
		Answer(false);
	mActorAI = actor;
	mIsWatching = isWatched = false;
	const bool isReady = AdManager::GetInstance().IsReady();
	const int count = std::min(iBlockIDList.size(), mItems.size());
	for (int i = 0; i < int(mItems.size()); i++) {
		mItems[i]->SetActive(i < count);
		if (i >= count)
			continue;
		mItems[i]->SetLocalPosition({(i - (count - 1) * 0.5f) * SlotWidth, mItems[i]->LocalPosition().y, 0});
		mTextureInfos[i]->SetDisplay(iBlockIDList[i]);
		const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(iBlockIDList[i]);
		mLabelNames[i]->SetText(TextOf(ElementNameLocID(row.mBlockName)));
		mBtnObj[i]->SetActive(isReady);
		mLabelLoading[i]->SetActive(!isReady);
	}
}

void FenroAdvertisingScript::OnAdvertisingClick(int index)
{
	if (mIsWatching || isWatched)
		return;
	mIndex = index;
	mIsWatching = true;
	if (!AdManager::GetInstance().ShowAd())
		CloseUI();
}

void FenroAdvertisingScript::HandleAdCloseEvent()
{
	mIsWatching = false;
	if (isWatched)
		AdSuccess(); // at once, for the game may end
}

void FenroAdvertisingScript::AdSuccess()
{
	Answer(true);
	FenroUI::CloseUI();
}

// Stays open while the reward of a video is on its way.
void FenroAdvertisingScript::CloseUI()
{
	if (isWatched)
		return;
	Answer(false);
	FenroUI::CloseUI();
}

// A reward that a video has earned is given, whatever ends the window.
void FenroAdvertisingScript::Answer(bool isWon)
{
	const Ref<ActorAI> actor = std::exchange(mActorAI, nullptr);
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate(); events && actor)
		events->SetEvent(EVENT_WATCH_ADS_FINISH, EventArgs_Bubble_Menu_Finish{actor, isWon || isWatched, mIndex});
}
