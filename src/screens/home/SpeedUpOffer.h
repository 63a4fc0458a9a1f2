#pragma once

#include "records/gs_shared.h"
#include "ui/MessageBoxData.h"
#include "windows/FenroUI.h"

class Label;
class Sprite;

// A window that lets the player end a countdown at once, for diamonds or, while the board offers that, for gold. The
// time goes on while it is open, and the price falls with it. Whoever has opened it hears yes when it is paid.
class SpeedUpOffer : public FenroUI {
protected:
	void Begin(int seconds, const OnEventCallBack &callback);
	void GoOnWith(int seconds);
	// Once, however often the player taps while the window goes. When whoever waited has gone, as another board has
	// come, it only closes.
	virtual void Answer(enClickType type);
	// The wait is over by itself.
	virtual void OnTimeOver() = 0;
	virtual void ShowRest();
	void OnPayClick();

	OnEventCallBack mCallBack;
	int mTime = 0; // seconds that are left
	bool mIsAnswered = false;

	// Filled in by the template.
	Ref<Label> mLabelTime;
	Ref<Label> mLabelNeedDiamond;
	Ref<Sprite> mSprite; // gold or diamonds

private:
	void CountDown(int left);
	bool OnPaid();

	GSProto::AwardUnit mCost;
	bool mIsPaying = false;

	DESCRIBED(SpeedUpOffer, FenroUI)
};
