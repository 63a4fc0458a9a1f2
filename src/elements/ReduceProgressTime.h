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
	// It spends some and is gone from where it stands. With a rest it comes back beside the work.
	void Help(int seconds, Cell work);

protected:
	void HandleMapClickBlockEvent(int, const Value &block) override;

private:
	int m_LeftTime = 0;

	DESCRIBED(ReduceProgressTime, ElementOperation)
};
