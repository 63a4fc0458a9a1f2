#pragma once

#include "engine/Component.h"

// Limits the red marks on the screens over the boards: at most two show at a time, and only for things that are free
// and ready to be taken. All other marks become small beads: marks further down the list in CalmMarks.cpp until one of
// the two is gone, and marks for videos and offers always.
class CalmMarks : public Component {
protected:
	void OnStart() override;

private:
	void Look();

	DESCRIBED(CalmMarks, Component)
};
