#pragma once

#include "elements/AfterClickOpetation.h"
#include "garden/ProgressManager.h"

class BlockProgress;
class FlyingHelper;

// Becomes another element, or goes, when its time is over: building sites, trees that rest. The time runs by the
// server's clock, also while the game is closed, and may show over the block. Where the table wants a clock, a tap
// offers to end the wait sooner, and to cancel it if there is an element to go back to.
class TimerDisappear : public AfterClickOpetation {
public:
	void Init();
	bool TakeBlock(Object &dropped) override;
	bool AnswersTap() const override;
	void FinishImmediately() { m_Progress->End(); }
	float LeftTime() const { return m_Progress->LeftTime(); } // seconds
	// While this helper is at work, it shows the time itself.
	void ShowHelp(FlyingHelper &helper);
	void OnAccelerate(int redManId); // its seconds count from now on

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
	// A work can be divided among several elements. Then the clock adds the seconds that come after this one, and the
	// bar stands for those of the whole work.
	float m_ShowExistTimer = 0;
	float m_ShowExistTimerTotal = 0;
	Ref<BlockProgress> m_CountDowanProsessBar;
	Ref<Component> mHelper;

	DESCRIBED(TimerDisappear, AfterClickOpetation)
};
