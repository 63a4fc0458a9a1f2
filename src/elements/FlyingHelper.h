#pragma once

#include "elements/FlyingBlock.h"

class BlockProgress;

// A helper (ReduceProgressTime) on its way to a work. There the clock runs down before the player's eyes; then the work
// gets the helper's seconds, and gives back those that it does not need. If the work is gone by then, the helper comes
// back.
class FlyingHelper : public FlyingBlock {
public:
	static bool CreateRedManFly(Object &helper, Object &work);
	// Whether one is on its way there. A second one would come in vain.
	static bool IsBlockInAcceleratePairs(const Object &work);

	// For its tree.
	bool RedManFlyTarget() { return FindFlyTarget(); }
	void PreRedManReachTagertHandle();
	BehaviourStatus RedManReachTagertHandle();

private:
	Ref<BlockProgress> m_ActionTargetProgress;
	float m_ActionTargetTimeFrom = 0; // seconds on the clock
	float m_ActionTargetTimeTo = 0;
	float mTime = 0; // since it has landed

	DESCRIBED(FlyingHelper, FlyingBlock)
};
