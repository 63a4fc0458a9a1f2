#pragma once

#include "board/WorkSteps.h"
#include "engine/Component.h"
#include "engine/Handler.h"
#include "windows/HeldTasks.h"

#include <optional>
#include <string>

class LocLabelScript;
class WorldSprite;
class WorldText;

// A panel over a block that shows what can be done with it: how long that takes, what it costs, and a button to begin.
class BlockPanel : public Component {
public:
	struct Action {
		int title = 0;  // the number of its text
		int button = 0; // the number of its text
		float seconds = 0;
		float usualSeconds = 0; // without the bonus of an event; shown, too, if it is longer
		int energy = 0;
		WorkSteps steps;
		Handler<> start;
		Handler<> useHelper; // empty when no helper can do the work
	};
	void Show(const Action &action);
	void Hide();
	bool IsShown() const;
	void ShowTime(float seconds);               // updates the time that is left
	static std::string TimeText(float seconds); // a time as it is shown over blocks

protected:
	void OnCreated() override;

private:
	void HandleTouch();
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
	Ref<Object> mEnergyObj; // the picture of energy; the cost is its child
	Handler<> mBtnEvent;
	Ref<Object> mHelperBtn;
	Handler<> mRedWorkerEvent;

	// No window or note lies over what the player reads here, until he touches something else on the board.
	std::optional<HeldTasks> mHeldTasks;

	DESCRIBED(BlockPanel, Component)
};
