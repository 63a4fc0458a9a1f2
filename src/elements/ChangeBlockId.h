#pragma once

#include "elements/WaitingPlace.h"

// A place that waits for a building: it becomes another element as soon as one of its type is combined.
class ChangeBlockId : public WaitingPlace {
public:
	void Init(int changeId);

private:
	void HandleChangeBlockIdEvent(int combined);

	int m_ChangBlockId = 0;

	DESCRIBED(ChangeBlockId, WaitingPlace)
};
