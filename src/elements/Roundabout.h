#pragma once

#include "engine/Component.h"

// Moves its children round in a circle, evenly spread, like the horses of a carousel. The board is seen from above, so
// children at the back lie nearer to the ground: then the pole in the middle covers them.
class Roundabout : public Component {
protected:
	void OnFrame() override;

private:
	float mReach = 0.6f;  // how far the children move to each side
	float mDepth = 0.08f; // how far they move to the front and to the back
	float mHops = 0.03f;
	float mSeconds = 12; // for one turn

	DESCRIBED(Roundabout, Component)
};
