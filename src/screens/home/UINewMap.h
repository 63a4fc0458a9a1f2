#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "engine/Routine.h"
#include "screens/home/CounterFlight.h"

#include <string_view>

class FenroActivityBtnScript;
class Label;
class LevelProgressScript;
class ProgressBar;
class TuvoCurrencyPropertyScript;
struct EventArgs_ClickBlockConfirm;

// The screen over the far island and over the festival ground: the counters of that map, its level or its activity, and
// the way home.
class UINewMap : public QVMonoSignleton<UINewMap> {
public:
	// The number of island tasks that earn a present.
	static constexpr int TasksForReward = 30;

	void SetUIState(bool isShown);
	void SetActivityState(bool isInit);
	void SetShopRedState();
	void SetNewElemetnState();
	void CheckCornGiftState();

protected:
	void OnStart() override;
	void OnLate() override;

private:
	void Listen();
	// Shows the counters. After a lost connection, the server may send them only after the screen has opened.
	void TakeCounters();
	void BeginFestival();
	Routine EndFestival();
	Routine ShowAround();
	void TimeUpdate();
	void UpdateTaskState();
	void SetBackRedState();
	void CheckCornAdvertisingState();
	void CheckNewLevel();
	void GreetWithHunter();

	void HandlePropertyEvent(const EventArgs_UIPropertyRefresh &change);
	void DrawCounter(ePropId counter);
	void HandleAssetsEvent();
	void HandleGoldAnimationOnceFinish(Object &icon);
	void HandleResourceCollectEvent(const EventArgs_ResourceCollectInfo &gift);
	void HandleClickBlockConfirm(const EventArgs_ClickBlockConfirm &chest);
	void HandleNewElementEvent(int element);
	void HandleShopGiftEvent() { SetShopRedState(); }
	void HandleBuyProductEvent() { CallLater<&UINewMap::CheckCornGiftState>(1); }
	void HandleAdEvent() { CheckCornAdvertisingState(); }

	// Called when a door is touched.
	void OnBackClick();
	void OpenShop();
	void OpenWikepedia();
	void OpenSettingClick();
	void OnReceiveClick();
	void OnActiviyGiftClick();
	void OnCornGiftClick();
	void OnCornGiftAdClick();

	// Filled in by the template.
	Ref<TuvoCurrencyPropertyScript> mCurrencyProperty;
	Ref<LevelProgressScript> mExpTra;
	Ref<Label> mLabelNum; // presents that wait
	Ref<Label> mLabelTaskValue;
	Ref<ProgressBar> mProgress;
	Ref<FenroActivityBtnScript> mMapActivity;

	counterFlight::Undrawn mUndrawn;
	int mActivityID = 3;
	int mLevel = 0;           // the last level that a window has shown; 0: not known yet
	int mInstanceTaskNum = 0; // the number shown for tasks; lower than in BoardCounters while icons are still flying

	DESCRIBED(UINewMap, Component)
};
