#pragma once

#include "elements/WaitingPlace.h"

// A place that waits for a building. It becomes another element as soon as a combine makes a building of its type.
class ChangeBlockId : public WaitingPlace {
public:
	void Init(int changeId);

private:
	void HandleChangeBlockIdEvent(int combined);

	int m_ChangBlockId = 0;

	DESCRIBED(ChangeBlockId, WaitingPlace)
};
