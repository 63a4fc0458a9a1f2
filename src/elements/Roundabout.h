#pragma once

#include "engine/Component.h"

// What goes round on a stand, such as the horses of a carousel: all that hangs below it, evenly spread. Whatever is
// behind lies lower, so that the pole in the middle covers it.
class Roundabout : public Component {
protected:
	void OnFrame() override;

private:
	float mReach = 0.6f;  // to each side
	float mDepth = 0.08f; // to the front and to the back
	float mHops = 0.03f;
	float mSeconds = 12; // for one turn

	DESCRIBED(Roundabout, Component)
};
