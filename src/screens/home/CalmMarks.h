#pragma once

#include "engine/Component.h"

// On the screens over the boards no more than two red marks call at a time, and only for what is free and ready to be
// taken. All others wait as small beads: those that come later in the row until one of the two has been answered, those
// of films and offers for ever.
class CalmMarks : public Component {
protected:
	void OnStart() override;

private:
	void Look();

	DESCRIBED(CalmMarks, Component)
};
