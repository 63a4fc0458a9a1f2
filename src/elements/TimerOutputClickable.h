#pragma once

#include "board/ProgressManager.h"
#include "elements/ElementOperation.h"
#include "elements/WeightedGroups.h"

// What EVENT_CLICK_BLOCK_CONFIRM carries: the player is asked before this block is emptied, and sees what may be in it.
// EVENT_CLICK_BLOCK_CONFIRM_OK with the block is the yes.
struct EventArgs_ClickBlockConfirm {
	Ref<Object> block;
	std::vector<int> probableBlockIds;
};

// A producer: after its time something lies ready in a bubble over it, and a tap puts that on the board around it. What
// finds no room stays inside for the next tap. A producer yields once; then the tap usually makes another element of
// it.
class TimerOutputClickable : public ElementOperation {
public:
	void Init();

protected:
	void OnFrame() override;
	bool OnClickTrigger() override;

private:
	void HandleClickBlockConfirmOkEvent(int, const Value &block);
	void MakeReady();
	int NextElement() const;
	std::vector<int> ProbableOutputBlockId() const;
	bool HandOut();

	std::vector<WeightedGroup> m_ProbableOutputElements;
	Ref<Progress> m_Progress;
	bool mIsReady = false;
	std::vector<int> m_OutputElementList; // what was drawn, and which of it comes next
	int m_OutputIndex = 0;

	DESCRIBED(TimerOutputClickable, ElementOperation)
};
