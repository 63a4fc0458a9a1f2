#pragma once

#include "elements/OutputElementOnClick.h"
#include "garden/ProgressManager.h"

// What EVENT_CLICK_BLOCK_CONFIRM carries: the player is asked before this block is emptied, and sees what may be in it.
// EVENT_CLICK_BLOCK_CONFIRM_OK with the block is the yes.
struct EventArgs_ClickBlockConfirm {
	Ref<Object> block;
	std::vector<int> probableBlockIds;
};

// A producer: after its time something lies ready in a bubble over it until the player taps it, also when the game has
// been closed meanwhile. A producer yields once; then the tap usually makes another element of it.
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
	Ref<OutputElementOnClick> mOutput; // that lies ready
	int m_HintBlockId = 0;

	DESCRIBED(TimerOutputClickable, ElementOperation)
};
