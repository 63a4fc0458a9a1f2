#pragma once

#include "elements/ElementOperation.h"

// A helper that carries some time, the seconds in the count of its element. Let go over a work that needs a worker and
// no energy, it takes so much of the time away, and comes back with what it has left. Tapped, it tells how much that
// is.
class ReduceProgressTime : public ElementOperation {
public:
	void Init();

	// Seconds.
	int LeftTime() const { return m_LeftTime; }
	int GetLogicBlockId() const; // its element, with them
	// A work has taken so many seconds of a helper, who comes back beside it with the rest.
	static void ComeBack(int helper, int spent, Cell work);

protected:
	void HandleMapClickBlockEvent(const Ref<Object> &block) override;

private:
	int m_LeftTime = 0;

	DESCRIBED(ReduceProgressTime, ElementOperation)
};
