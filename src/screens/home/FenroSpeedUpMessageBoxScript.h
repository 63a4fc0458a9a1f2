#pragma once

#include "screens/home/SpeedUpOffer.h"

class Grid;
class LocLabelScript;

// The box that offers to end a countdown at once. A video may shorten it, and some countdowns can be cancelled.
class FenroSpeedUpMessageBoxScript : public SpeedUpOffer {
public:
	// The callback gets yes when the player has paid or the time is over, cancel when he wants to stop the work, and
	// reduce after a video. After "reduce" the box stays open; otherwise the caller closes it.
	static void Open(bool isNeedStop, bool isNeedAd, float fTime, const OnEventCallBack &callback);
	static void Close() { UIRootCacheManager::Close<FenroSpeedUpMessageBoxScript>(); }

	void CloseUI() override;

protected:
	void OnDestroyed() override;
	void ShowRest() override;
	void Answer(enClickType type) override;
	void OnTimeOver() override { Answer(enClickType::enType_YES); }

private:
	void OnStopClick() { Answer(enClickType::enType_CANCEL); }
	void OnAdClick();
	void HandleAdWatchedEvent();
	void HandleAdClosedEvent();
	void EndAd();
	void ListenToAd(bool isListening);

	Ref<LocLabelScript> mText;
	Ref<Object> mAdBtn; // the button that shows a video, with its text
	Ref<Object> mStopBtn;
	Ref<Grid> mGrid;

	bool mIsNeedStop = false;
	bool mIsNeedAd = false;
	bool isWatched = false; // whether a video was watched whose reward is still to come

	DESCRIBED(FenroSpeedUpMessageBoxScript, SpeedUpOffer)
};
