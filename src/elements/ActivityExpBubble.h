#pragma once

#include "elements/Bubble.h"
#include "garden/CreatureType.h"

// A bubble with experience for the building activity or the chest activity. This experience is an element of its own,
// whose row says how much it gives.
class ActivityExpBubble : public Bubble {
public:
	// Creates a bubble a little above the block that it comes from.
	static void Create(eAIType kind, int element, const Object &block);
	// Gives the player the experience of such an element. It flies up from this place of the board.
	static void Give(int element, Vec3 place);

	void ReleaseBubble() override;

	DESCRIBED(ActivityExpBubble, Bubble)
};
