#pragma once

#include "elements/ElementOperation.h"

// A helper that carries some time, the seconds in the count of its element. Dropped on a work that needs a worker and
// no energy, it shortens that by its time, and comes back with what is left of it. Tapped, it tells how much time it
// has.
class ReduceProgressTime : public ElementOperation {
public:
	void Init();

	// Seconds.
	int LeftTime() const { return m_LeftTime; }
	int GetLogicBlockId() const; // its element, with these seconds
	// A work has taken so many seconds of a helper, who comes back beside it with the rest.
	static void ComeBack(int helper, int spent, Cell work);

protected:
	void HandleMapClickBlockEvent(const Ref<Object> &block) override;

private:
	int m_LeftTime = 0;

	DESCRIBED(ReduceProgressTime, ElementOperation)
};
