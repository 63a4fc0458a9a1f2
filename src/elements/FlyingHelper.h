#pragma once

#include "elements/FlyingBlock.h"

class BlockProgress;

// A helper (ReduceProgressTime) on its way to a job. There the clock runs down before the player's eyes; then the job
// gets the helper's seconds, and gives back the rest. If the job is gone by then, the helper comes back.
class FlyingHelper : public FlyingBlock {
public:
	static bool CreateRedManFly(Object &helper, Object &work);
	// Whether a helper is already on its way to this job. A second one would be of no use.
	static bool IsBlockInAcceleratePairs(const Object &work);

	// Called by the behaviour tree.
	bool RedManFlyTarget() { return FindFlyTarget(); }
	void PreRedManReachTagertHandle();
	BehaviourStatus RedManReachTagertHandle();

private:
	Ref<BlockProgress> m_ActionTargetProgress;
	float m_ActionTargetTimeFrom = 0; // seconds on the clock
	float m_ActionTargetTimeTo = 0;
	float mTime = 0; // seconds since the helper has landed

	DESCRIBED(FlyingHelper, FlyingBlock)
};
