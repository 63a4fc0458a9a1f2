#pragma once

#include "engine/Component.h"
#include "windows/UIWindowSgl.h"

class Label;

// Shown while the player waits for an opponent: how long he has waited, and a button to give up.
class UIWaitVS : public Component {
public:
	void Open(int iWaitTime, int mapType);
	void OnCancelEvent();

private:
	void UpdateTime();
	void ShowTime();

	// Filled in by the template.
	Ref<Label> mLabelMode, mLabelRule;
	Ref<Label> mLabelTime;
	Ref<Label> mLabelEstimated;

	int mLeftSeconds = 0; // since the waiting began
	int mMapType = -1;

	DESCRIBED(UIWaitVS, Component)
};

class UIWaitVSSgl : public UIWindowSgl<UIWaitVSSgl, UIWaitVS> {
public:
	// `iWaitTime` is how many seconds the player has waited already, `mapType` a mode of the table "GameEntry".
	static void Open(int iWaitTime, int mapType);

	DESCRIBED(UIWaitVSSgl, WindowOpener)
};
