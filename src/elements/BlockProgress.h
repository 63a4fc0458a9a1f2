#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "ui/MessageBoxData.h"

#include <string>

class WorldSprite;
class WorldText;

// What a block tells the player from above: how long it still takes, as a clock or as a bar, how many steps of a work
// are done, or what can be done with it, in a panel with a button that begins it. Whoever owns the block says what the
// buttons do.
class BlockProgress : public Component {
public:
	static Ref<BlockProgress> AddTo(Object &block);

	enum Kind { Clock, Bar };
	void ShowTime(Kind kind);
	// Seconds left, and of how many.
	void SetDisplay(float left, float all);

	// Work that asks for nothing but a worker has a sign of its own; other work shows its steps once some are done.
	struct Steps {
		int current = 0; // from 1; 0: it has no steps
		int all = 0;
	};
	void ShowWork(bool isFree, Steps steps);

	struct Action {
		std::string title;
		std::string button;
		float seconds = 0;
		float usualSeconds = 0; // while it is faster than usual
		int energy = 0;
		Steps steps;
		Handler<> start;
		Handler<> useHelper; // none: there is none to do it
	};
	void ShowAction(const Action &action);
	void HideAction();
	bool ShowsAction() const;

	// The player wants a countdown to end. In its last half minute it does so at once; before, a box asks what that may
	// cost.
	void AskForSpeedUp();
	Handler<> onSpeedUp;
	Handler<> onCancel; // none: it cannot be stopped
	Handler<float> onReduceTime;

private:
	void OnBtnClick();
	void OnBtn2Click();
	void HandleSpeedUpCallback(enClickType type);
	void ExecuteSpeedUp() { onSpeedUp(); }
	void ShowSteps(Object &bar, Steps steps) const;

	Ref<Object> mClockObj;
	Ref<WorldText> mCountTimeText;
	Ref<Object> mFreeObj; // in the last half minute
	Ref<Object> mAdObj;   // while a video can shorten it
	Ref<Object> mBarObj;
	Ref<WorldSprite> mSliderCur;
	float mTime = 0;

	Ref<Object> mBuildObj;
	Ref<Object> mProgress;

	Ref<Object> mTipUI;
	Ref<WorldSprite> mTipBg;
	Ref<WorldText> mTitleText;
	Ref<Object> mTimeObj;
	Ref<WorldText> mTimeText;
	Ref<WorldText> mOldTimeText;
	Ref<Object> mTipProgress;
	Ref<WorldText> mButtonText;
	Ref<Object> mEnergyObj; // with the cost below
	Handler<> mBtnEvent;
	Ref<Object> mHelperBtn;
	Handler<> mRedWorkerEvent;

	DESCRIBED(BlockProgress, Component)
};
