#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Label;
class ProgressBar;
class Sprite;
class Widget;

// The button that leads to a timed activity: shows how long the activity lasts, how far the next step is, and whether a
// reward waits. Before the activity begins, the button shows when that will be.
class FenroActivityBtnScript : public Component {
public:
	// To be called once a second, even while the button is hidden: it appears and disappears with its activity.
	void CheckAndUpdateTime();
	// Shows the button at once, for the festival on whose map the player is.
	void ShowFestival(int type);

	// Updates the progress and the sign that a reward waits. With `isInit` the progress shows all of the player's
	// experience, otherwise only the part whose icons have landed on the button.
	void SetActivityState(bool isInit);
	// Adds the experience of an icon that has landed on the button.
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
	int iActivityValue = 0; // the experience shown; less than on the board until all icons have landed

	DESCRIBED(FenroActivityBtnScript, Component)
};
