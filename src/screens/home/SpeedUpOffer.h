#pragma once

#include "records/gs_shared.h"
#include "ui/MessageBoxData.h"
#include "windows/FenroUI.h"

class Label;
class Sprite;

// A window that lets the player end a countdown at once, for diamonds or, on some special days, for gold (see
// PriceOfTime). The time goes on while the window is open, and the price falls with it. The callback gets yes when the
// player has paid.
class SpeedUpOffer : public FenroUI {
protected:
	void Begin(int seconds, const OnEventCallBack &callback);
	void GoOnWith(int seconds);
	// Calls back once, however often the player taps while the window closes. If the callback's owner is gone, because
	// another board has come, the window only closes.
	virtual void Answer(enClickType type);
	// Called when the countdown has ended by itself.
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
