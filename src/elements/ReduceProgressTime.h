#pragma once

#include "elements/ElementOperation.h"

// A helper that carries some time, the seconds in the count of its element. Dropped on a job that needs a worker and
// no energy, it shortens the job, and comes back with the time that is left. Tapped, it tells how much time it has.
class ReduceProgressTime : public ElementOperation {
public:
	void Init();

	// The time that the helper has, in seconds.
	int LeftTime() const { return m_LeftTime; }
	int GetLogicBlockId() const; // the number of its element, with these seconds as its count
	// Puts a helper back onto the board, beside a job that has taken `spent` of his seconds. Without any seconds left,
	// he does not come back.
	static void ComeBack(int helper, int spent, Cell work);

protected:
	void HandleMapClickBlockEvent(const Ref<Object> &block) override;

private:
	int m_LeftTime = 0;

	DESCRIBED(ReduceProgressTime, ElementOperation)
};
