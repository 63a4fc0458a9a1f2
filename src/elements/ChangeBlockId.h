#pragma once

#include "elements/WaitingPlace.h"

// A place that waits for a building: it becomes another one as soon as the player has combined one of its type.
class ChangeBlockId : public WaitingPlace {
public:
	void Init(int changeId);

private:
	void HandleChangeBlockIdEvent(int combined);

	int m_ChangBlockId = 0;

	DESCRIBED(ChangeBlockId, WaitingPlace)
};
