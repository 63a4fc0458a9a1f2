#pragma once

#include "records/gs_shared.h"
#include "ui/FenroUI.h"
#include "ui/MessageBoxData.h"

class Grid;
class Label;
class Sprite;

// Offers to end a countdown at once, for diamonds or, while the board offers that, for gold. A video may take a part of
// it away. The time goes on while the box is open, and the price falls with it.
class FenroSpeedUpMessageBoxScript : public FenroUI {
public:
	// Answers yes when it is paid or the time is over, cancel when the player wants it stopped, and reduce after a
	// video. After the last one the box stays; on the others the caller closes it.
	static void Open(bool isNeedStop, bool isNeedAd, float fTime, const OnEventCallBack &callback);
	static void Close() { UIRootCacheManager::Close<FenroSpeedUpMessageBoxScript>(); }

	void CloseUI() override;

protected:
	void OnDestroyed() override;

private:
	void CountDown();
	void SetDisplay();
	void Answer(enClickType type);
	void OnPayClick();
	void OnPaid(const GSProto::AwardUnit &cost, bool isPaid);
	void OnStopClick() { Answer(enClickType::enType_CANCEL); }
	void OnAdClick();
	void HandleAdWatchedEvent(int, const Value &);
	void HandleAdClosedEvent(int, const Value &);
	void EndAd();
	void ListenToAd(bool isListening);

	Ref<Label> mLabelTime;
	Ref<Label> mLabelDiamond;
	Ref<Sprite> mLabelDiamondSpt;
	Ref<Object> mAdBtn; // with what it says
	Ref<Object> mStopBtn;
	Ref<Grid> mGrid;

	OnEventCallBack mCallBack;
	int mTime = 0;
	GSProto::AwardUnit mCost;
	bool mIsNeedStop = false;
	bool mIsNeedAd = false;
	bool mIsPaying = false;
	bool mIsAnswered = false;
	bool isWatched = false; // a video, whose reward is still to come

	DESCRIBED(FenroSpeedUpMessageBoxScript, FenroUI)
};
