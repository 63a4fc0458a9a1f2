#pragma once

#include "engine/Component.h"

// On the screens over the boards, at most two red marks show at a time, and only for things that are free and ready to
// be taken. All other marks are small beads: lower ones in the list until one of the two has been answered, those for
// videos and offers always.
class CalmMarks : public Component {
protected:
	void OnStart() override;

private:
	void Look();

	DESCRIBED(CalmMarks, Component)
};
