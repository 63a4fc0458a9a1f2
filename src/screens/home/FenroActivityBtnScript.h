#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Label;
class ProgressBar;
class Sprite;
class Widget;

// The door to a timed activity: how long it lasts, how far the next step is, and whether something waits to be taken.
// Before it begins the door says when that will be.
class FenroActivityBtnScript : public Component {
public:
	// Once a second, also while the door is hidden: it comes and goes with its activity.
	void CheckAndUpdateTime();
	// For the festival on whose map the player is: its door always shows.
	void ShowFestival(int type);

	void SetActivityState(bool isInit);
	// An icon has landed with its share.
	void AddValue(int value);
	Vec3 Target() const; // icons fly there

	void OnActivityClick();

private:
	void Begin(bool isRunning);
	void End();
	void CreateProgressElement();

	// Filled in by the template.
	int mType = 0; // eActivityType
	Ref<Sprite> mIcon;
	Ref<Label> mLabelTime;
	Ref<ProgressBar> mProgress;
	Ref<Label> mLabelProgress;
	Ref<Object> mMarks; // one for each step
	Ref<Object> mMark;
	Ref<Widget> mMarksBg;
	Ref<Object> mScheduleTip;
	Ref<Object> mTip, mTipLight;

	enum { enActivityState_Normal, enActivityState_Schedule } mState = enActivityState_Normal;
	int iActivityValue = 0; // experience; it may run behind the board until all icons have landed

	DESCRIBED(FenroActivityBtnScript, Component)
};
