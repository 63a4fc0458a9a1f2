// The part of UILogin that shows what the player gains: numbers that rise, and icons that fly to their counters.

#include "config/ItemFactory.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/TimerOutputClickable.h"
#include "engine/Object.h"
#include "garden/rules/ElementId.h"
#include "screens/economy/FenroChestMessageBoxScript.h"
#include "screens/home/CounterFlight.h"
#include "screens/home/FenroActivityBtnScript.h"
#include "screens/home/FenroActivityRewardScripts.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "screens/home/UILogin.h"
#include "ui/LevelProgressScript.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "windows/HeldTasks.h"

void UILogin::HandlePropertyEvent(const EventArgs_UIPropertyRefresh &change)
{
	const HeldTasks untilItFlies; // the window of a new level must not open before the icons fly
	CheckNewLevel();
	FenroActivityRewardScript::TellSteps(change);
	mUndrawn.Add(change);
	const counterFlight::Gain gain = counterFlight::Read(change);
	if (gain.amount < 1)
		return;
	counterFlight::ShowNumber(gain, gain.counter == eP_Exp ? 0.5f : 0);
	const Handler<Object &> landed = Bind<&UILogin::HandleGoldAnimationOnceFinish>(this);
	if (gain.counter == eP_Exp) {
		counterFlight::Fly(gain, mExpTra->Crown()->Position(), mExpTra->GetObject(), landed);
	} else if (gain.counter == eP_Worker) {
		ShowFirstWorker();
		const Ref<TuvoCurrencyPropertyItemScript> workers = mCurrencyProperty->GetItem(CounterItem::Workers);
		if (!workers) // a window has brought counters of its own
			return;
		UICommonGoldAnimationSgl::Open({.enType = enTypeCommonGoldAnimation_Element,
			.iGoldNum = 1,
			.start = gain.place,
			.target = workers->IconPos(),
			.oneGoldFinish = landed,
			.iElementID = elementId::Worker,
			.tra = workers->GetObject()});
	} else if (gain.counter == eP_BuildActivityExp || gain.counter == eP_ChestActivityExp) {
		const Ref<Object> door = GetUITra(
			gain.counter == eP_BuildActivityExp ? "BottomLeft/Grid/BuildActivity" : "BottomLeft/Grid/ChestActivity");
		UICommonGoldAnimationSgl::Open({.enType = enTypeCommonGoldAnimation_Activity,
			.iGoldNum = gain.amount,
			.start = gain.place,
			.target = door->Get<FenroActivityBtnScript>()->Target(),
			.oneGoldFinish = landed,
			.tra = door});
	} else if (Ref<TuvoCurrencyPropertyItemScript> item = mCurrencyProperty->GetItem(gain.counter)) {
		counterFlight::Fly(gain, item->IconPos(), item->GetObject(), landed);
	}
}

void UILogin::DrawCounter(ePropId counter)
{
	if (counter == eP_Exp)
		mExpTra->SetDisplay();
	else if (counter == eP_BuildActivityExp || counter == eP_ChestActivityExp)
		SetActivityState(true);
	else
		mCurrencyProperty->Refresh(counter);
}

// Shows the counters that have to do with work. The tutorial hides them until the first worker is there.
void UILogin::ShowFirstWorker()
{
	if (isGetWorker)
		return;
	isGetWorker = true;
	SetUIState("TopRight/CurrencyProperty/Grid/A", true);
	SetUIState("TopRight/CurrencyProperty/Grid/B", true);
}

void UILogin::HandleGoldAnimationOnceFinish(Object &icon)
{
	Ref<UICommonGoldAnimationItemScript> share = icon.Get<UICommonGoldAnimationItemScript>();
	Ref<Object> counter = share->mTargetTra;
	if (!counter)
		return;
	if (Ref<TuvoCurrencyPropertyItemScript> item = counter->Get<TuvoCurrencyPropertyItemScript>())
		item->AddVlaue(share->iOnceChangeValue);
	else if (Ref<LevelProgressScript> level = counter->Get<LevelProgressScript>())
		level->AddExp(share->iOnceChangeValue);
	else if (Ref<FenroActivityBtnScript> activity = counter->Get<FenroActivityBtnScript>())
		activity->AddValue(share->iOnceChangeValue);
}

void UILogin::HandleResourceCollectEvent(const EventArgs_ResourceCollectInfo &gift)
{
	counterFlight::FlyCollected(gift, [this](const QVGame::ItemItem &item) {
		const std::vector<int> use = Global::SplitToIntArray(item.mUseEffect, '#');
		const bool isForOtherMap = use.size() == 3 && use[0] != 0 && use[1] == 2;
		return GetUITra(isForOtherMap ? "BottomRight/NewMapBtn" : "BottomRight/OrderShop");
	});
}

void UILogin::HandleClickBlockConfirm(const EventArgs_ClickBlockConfirm &chest)
{
	FenroChestMessageBoxScript::OpenTask(chest.block, chest.probableBlockIds);
}
