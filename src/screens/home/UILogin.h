#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "engine/Routine.h"
#include "screens/home/CounterFlight.h"

#include <cstdint>
#include <string>
#include <string_view>

class FenroMainTask;
class LevelProgressScript;
class TuvoCurrencyPropertyScript;
struct EventArgs_Buy_Product_Finish;
struct EventArgs_ClickBlockConfirm;
struct EventArgs_DayTaskRedPoint;
struct EventArgs_Mail_Open;
struct EventArgs_Mail_RedNotice;
struct EventArgs_PetEventInfo;
struct EventArgs_PlayerDailyTaskQueue;
struct EventArgs_SevenDayQuery;

// The screen over the home map: the level, the counters, and the doors, which are buttons that open a window. The
// screen is there while the home map is open; its parts are named by their paths below "Panel/Container", which the
// tutorial uses as well.
class UILogin : public QVMonoSignleton<UILogin> {
public:
	void SetUIState(std::string_view name, bool isShown);
	Ref<Object> GetUITra(std::string_view name) const;
	// Shows or hides the doors at the bottom right and the column at the left.
	static void SetLoginUIState(bool isShown);

	// Returns the place to which a new task flies.
	Vec3 GetTaskMainItemPos(int index) const;

	// Shows the doors that the player has reached. To be called when his level or his features have changed.
	void CheckUIState();
	void SetInstanceMapState();
	void RepositionBottomLeft();

	// Opens the windows of new levels. To be called when the experience has changed.
	void CheckNewLevel();
	// Updates the doors of the timed activities. For `isInit` see FenroActivityBtnScript.
	void SetActivityState(bool isInit);
	// Updates the door of the pack for new players. To be called when the pack is on offer, or has been bought.
	void SetGiftNewPlayerState();
	// Marks the book when there is an element whose award can be collected.
	void SetNewElemetnState();

protected:
	void OnStart() override;
	void OnLate() override;

private:
	void ShowUnseenLevels();
	void RiseTo(int level);
	void Listen();
	void RealStart();
	void SendRequest();

	// Shows or hides the red dot of a door, and the glow around it.
	void ShowRed(const std::string &door, bool isShown);

	// Updates everything that shows a time.
	void TimeUpdate();
	void CountDay(int left);
	void UpdateActivities();
	void SetActivityGift(int activity, int seconds);
	void SetSpecialActivityTime();
	void SetMonthCardState();
	void ShowMonthCardTime();
	int NewPlayerGiftLeftTime() const;
	void SetShopRedState();
	void CheckPetHouse();
	void RemoveShopAwards();

	void HandlePropertyEvent(const EventArgs_UIPropertyRefresh &change);
	void DrawCounter(ePropId counter);
	void HandleAssetsEvent();
	void HandleGoldAnimationOnceFinish(Object &icon);
	void ShowFirstWorker();
	void HandleResourceCollectEvent(const EventArgs_ResourceCollectInfo &gift);
	void HandleClickBlockConfirm(const EventArgs_ClickBlockConfirm &chest);
	void HandleNewElementEvent(int element);
	Routine ShowWayToShip();
	void HandleNoRoomEvent(bool isHero);
	void HandleMailOpenEvent(const EventArgs_Mail_Open &mails);
	void HandleMailRedEvent(const EventArgs_Mail_RedNotice &news);
	void HandleDayTaskRedEvent(const EventArgs_DayTaskRedPoint &news);
	void HandleDayTaskEvent(const EventArgs_PlayerDailyTaskQueue &news);
	void HandleActivityStateEvent() { SetActivityState(true); }
	void HandleLoginDaysEvent(const EventArgs_SevenDayQuery &news);
	void LetFirstPetTalk();
	void HandlePetEvent(const EventArgs_PetEventInfo &news);
	void HandleShopGiftEvent();
	void HandleBuyShopItemEvent() { SetShopRedState(); }
	void HandleBuyProductEvent(const EventArgs_Buy_Product_Finish &purchase);

	// Called when a door is touched.
	void OpenShop();
	void OpenOrderStore();
	void OpenWikepedia();
	void OpenDailyTask();
	void OpenRoleInfo();
	void OnMailClick();
	void OnNewMapClick();
	void OnPetHouseClick();
	void OnGiftNewPlayerClick();
	void OnLoginWorkerClick();
	void OnSpecialActivityClick();
	void OnActiviyGiftClick();
	void OnMonthCardClick();

	Ref<TuvoCurrencyPropertyScript> mCurrencyProperty;
	Ref<LevelProgressScript> mExpTra;
	Ref<FenroMainTask> mMainTaskPanel;
	Ref<Object> mBottomRightObj;
	Ref<Object> mLeftObj;
	counterFlight::Undrawn mUndrawn;
	bool isGetWorker = false;           // whether the first worker has been welcomed
	std::int64_t mNewPlayerGiftEnd = 0; // when the pack's offer ends, in seconds by the server's clock
	int mCurrentActivityID = 0;         // the running activity, whose pack is offered until it is bought; 0: none
	int mDaysOffered = 0;               // iHaveLoginDays when presents were offered last

	DESCRIBED(UILogin, Component)
};
