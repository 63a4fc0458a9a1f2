#pragma once

#include "elements/AfterClickOpetation.h"
#include "garden/ProgressManager.h"

class BlockProgress;
class FlyingHelper;

// Replaces a block by another element, or removes it, when its time is over: building sites, trees that rest. The time
// runs by the server's clock, even while the game is closed, and may be shown over the block. Where the table asks for
// a clock, a tap offers to end the wait early, and to cancel the work if the block can return to its former element.
class TimerDisappear : public AfterClickOpetation {
public:
	void Init();
	bool TakeBlock(Object &dropped) override;
	bool AnswersTap() const override;
	void FinishImmediately() { m_Progress->End(); }
	float LeftTime() const { return m_Progress->LeftTime(); } // seconds
	// To be called when a helper begins to shorten the time. As long as he is there, he updates the clock, not this
	// block.
	void ShowHelp(FlyingHelper &helper);
	void OnAccelerate(int redManId); // takes the helper's seconds off the time

protected:
	void OnFrame() override;
	void HandleMapClickBlockEvent(const Ref<Object> &block) override;

private:
	void InitCountDownBar(bool isClock);
	void ShowPanel();
	void HandleTouchElement(const Ref<Object> &block);
	void ReduceTime(float seconds) { m_Progress->ReduceTime(seconds); }
	void Cancel();
	void Finish();
	bool CheckCanUseRedMan() const;

	Ref<Progress> m_Progress;
	int m_newBlockId = 0;
	// A job can be divided among several elements. Then the clock also counts the seconds of the elements that follow
	// this one, and the bar shows the whole job.
	float m_ShowExistTimer = 0;
	float m_ShowExistTimerTotal = 0;
	Ref<BlockProgress> m_CountDowanProsessBar;
	Ref<Component> mHelper;

	DESCRIBED(TimerDisappear, AfterClickOpetation)
};
