#pragma once

#include "board/WorkSteps.h"
#include "engine/Component.h"
#include "engine/Handler.h"

#include <string>

class LocLabelScript;
class WorldSprite;
class WorldText;

// What can be done with a block, in a panel over it: how long it takes, what it costs, and the button that begins it.
class BlockPanel : public Component {
public:
	struct Action {
		int title = 0; // texts
		int button = 0;
		float seconds = 0;
		float usualSeconds = 0; // shown, too, while the work is faster than that
		int energy = 0;
		WorkSteps steps;
		Handler<> start;
		Handler<> useHelper; // empty: no helper can do it
	};
	void Show(const Action &action);
	void Hide();
	bool IsShown() const;
	void ShowTime(float seconds);               // that are left now
	static std::string TimeText(float seconds); // as it is told over blocks

private:
	void OnBtnClick();
	void OnBtn2Click();
	void StackLines();

	Ref<WorldSprite> mTipBg;
	Ref<LocLabelScript> mTitleText;
	Ref<Object> mTimeObj;
	Ref<WorldText> mTimeText;
	Ref<WorldText> mOldTimeText;
	Ref<Object> mTipProgress;
	Ref<LocLabelScript> mButtonText;
	Ref<Object> mEnergyObj; // with the cost below
	Handler<> mBtnEvent;
	Ref<Object> mHelperBtn;
	Handler<> mRedWorkerEvent;

	DESCRIBED(BlockPanel, Component)
};
