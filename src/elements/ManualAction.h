#pragma once

#include "board/WorkSteps.h"
#include "elements/ElementOperation.h"

class BlockProgress;
class ReduceProgressTime;

// Work that the player can order: a tap shows what it takes, and the button sends a worker. Then the block becomes the
// element that its row names for after a tap, usually one with a countdown.
class ManualAction : public ElementOperation {
public:
	void Init();
	bool TakeBlock(Object &dropped) override;
	float UseHumanTimeCost() const; // seconds
	// Called when a helper with enough time has arrived: the whole work is done at once.
	void OnAccelerate(int redManId);

protected:
	void HandleMapClickBlockEvent(const Ref<Object> &block) override;

private:
	void HandleTouchElement(const Ref<Object> &block);
	void OnBtnCallBack();
	Ref<ReduceProgressTime> FindHelper() const;
	void OnBtnUseAccCallBack();
	bool PayEnergy() const;

	Ref<BlockProgress> m_BlockProgress;
	WorkSteps mSteps; // the steps of a larger job, each of which is an element of its own

	DESCRIBED(ManualAction, ElementOperation)
};
