#pragma once

#include "elements/OutputElementOnClick.h"
#include "garden/ProgressManager.h"

// What EVENT_CLICK_BLOCK_CONFIRM carries: a block, and the elements that may be in it. A window asks the player whether
// to empty it. If he says yes, EVENT_CLICK_BLOCK_CONFIRM_OK is raised with the block.
struct EventArgs_ClickBlockConfirm {
	Ref<Object> block;
	std::vector<int> probableBlockIds;
};

// A producer: after some time, a bubble over it shows that something lies ready, until the player taps it. The time
// also runs while the game is closed. A producer gives something only once; then the tap usually turns it into another
// element.
class TimerOutputClickable : public ElementOperation {
public:
	void Init();
	bool AnswersTap() const override { return bool(mOutput); } // until then the block says how long it takes

protected:
	void OnFrame() override;
	bool OnClickTrigger() override;

private:
	void OnTriggerTimer();
	bool AsksFirst() const;
	void ShowHint();
	bool HandOut();
	void HandleClickBlockConfirmOkEvent(const Ref<Object> &block);
	void HandleChangeBlockIdEvent();

	// Kept after its end until all is handed out, so that a restarted game knows that something lies ready.
	Ref<Progress> m_Progress;
	Ref<OutputElementOnClick> mOutput; // what lies ready; null until then
	int m_HintBlockId = 0;

	DESCRIBED(TimerOutputClickable, ElementOperation)
};
