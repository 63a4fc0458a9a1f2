#include "screens/home/SpecialActivityScripts.h"

#include "board/BoardWorkers.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "config/WelfareFactory.h"
#include "elements/RecyclingAction.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/ElementFactory.h"
#include "model/ActivityManager.h"
#include "model/SpecialActivity.h"
#include "screens/economy/CoinInfoPanel.h"
#include "ui/UIRichText.h"
#include "ui/UITextureInfo.h"
#include "windows/enFuncName.h"

DESCRIBE(FenroEnergyActivityScript, Open)
DESCRIBE(FenroBuildSpeedActivityScript, Open)
DESCRIBE(FenroGoldSpeedUpActivityScript, Open, mRichText)
DESCRIBE(FenroPearlMerchantsActivityItemScript, mTextureInfo, mCostLabel, mArrowSpt)
DESCRIBE(FenroPearlMerchantsActivityScript, Open, mItemRootGo, mItem, OnFindClick)
DESCRIBE(FenroLoginWorkerActivityScript, Open)
DESCRIBE(FenroScheduleTipScript, Open, mLabelName, mTextureInfoBg)

namespace {
constexpr int SpeedUpsCostGold = 2599, StartsIn = 97; // numbers of texts

template <class Window>
Ref<Window> OpenFor(int seconds)
{
	const Ref<Window> window = UIRootCacheManager::GetFunc<Window>();
	if (window)
		window->CountDownFrom(seconds);
	return window;
}
}

void OpenSpecialActivity()
{
	constexpr enFuncName windows[] = {enFuncName_FenroEnergyActivity, enFuncName_FenroGoldSpeedUpActivity,
		enFuncName_FenroPearlMerchantsActivity, enFuncName_FenroBuildSpeedActivity};
	const SpecialActivity running = CurrentSpecialActivity();
	if (running.kind != eSAT_None && running.leftTime > 0)
		OpenWindow(windows[running.kind - eSAT_EnergyDrop], {running.leftTime});
}

void FenroEnergyActivityScript::Open(int iLeftTime)
{
	OpenFor<FenroEnergyActivityScript>(iLeftTime);
}

void FenroBuildSpeedActivityScript::Open(int iLeftTime)
{
	OpenFor<FenroBuildSpeedActivityScript>(iLeftTime);
}

void FenroGoldSpeedUpActivityScript::Open(int iLeftTime)
{
	if (const auto window = OpenFor<FenroGoldSpeedUpActivityScript>(iLeftTime))
		window->mRichText->Set(TextOf(SpeedUpsCostGold));
}

void FenroPearlMerchantsActivityItemScript::SetDisplay(int element, int gold, bool hasNext)
{
	mTextureInfo->SetDisplay(element);
	mCostLabel->SetText(ToText(gold));
	mArrowSpt->GetObject().SetActive(hasNext);
}

void FenroPearlMerchantsActivityScript::Open(int iLeftTime)
{
	if (const auto window = OpenFor<FenroPearlMerchantsActivityScript>(iLeftTime))
		window->SetItemDisplay();
}

// Leads to elements that have pearls, or grow them.
void FenroPearlMerchantsActivityScript::OnFindClick()
{
	constexpr int WherePearlsAre = 172;
	CoinInfoPanel::ShowTask(WherePearlsAre);
}

void FenroPearlMerchantsActivityScript::SetItemDisplay()
{
	for (const Ref<Object> &old : mItemRootGo->GetObject().Children())
		DestroyNow(old);
	const auto elements = ElementFactory::GetInstance().GetElementItemListByType(RecyclingAction::WhatMerchantsBuy());
	for (const auto &element : elements) {
		const Ref<Object> cell = AddChild(mItemRootGo->GetObject(), *mItem);
		cell->SetActive(true);
		cell->Get<FenroPearlMerchantsActivityItemScript>()->SetDisplay(
			element->mBlockID, element->mDisappearGainGold, &element != &elements.back());
	}
	mItemRootGo->LayOut();
}

void FenroLoginWorkerActivityScript::Open()
{
	OpenFor<FenroLoginWorkerActivityScript>(BoardWorkers::GetInstance().GiftWorkerLeftTime());
}

std::string FenroLoginWorkerActivityScript::TimeText(int seconds) const
{
	return timeTexts::DDHHMM(seconds);
}

void FenroScheduleTipScript::Open(int activity)
{
	const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(activity);
	if (!row)
		return;
	const auto window = OpenFor<FenroScheduleTipScript>(ActivityManager::GetInstance().GetScheduleLeftTime(activity));
	if (!window)
		return;
	window->mLabelName->SetText(TextOf(row->mActivityName));
	window->mTextureInfoBg->SetDisplay("tip_event_" + ToText(activity) + "_pre");
}

std::string FenroScheduleTipScript::TimeText(int seconds) const
{
	return TextOf(StartsIn) + "[3e8b09]" + CountdownScript::TimeText(seconds) + "[-]";
}
