#pragma once

#include "engine/Component.h"

class Grid;
class Label;
class ProgressBar;

// The player's activity points of today, and the chests that they open. Hidden when the table "VitalityReward" has no
// such chests.
class DayActivityScript : public Component {
public:
	void ShowActivity();

private:
	void ShowChests();
	void CountOn();

	// Filled in by the template.
	Ref<ProgressBar> mProgress;
	Ref<Label> mLabelNum;
	Ref<Grid> mChestGrid;
	Ref<Object> mPrefabChest;

	// The points as shown; they count up to what the player really has.
	float activityNum = 0;
	float mNumIncStep = 0;
	int mActivityNum = 0;
	int mMost = 0; // the points that open the last chest

	DESCRIBED(DayActivityScript, Component)
};
