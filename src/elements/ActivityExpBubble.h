#pragma once

#include "elements/Bubble.h"
#include "garden/CreatureType.h"

// Experience for the building activity or the chest activity. It is an element of its own, whose row says how much it
// gives.
class ActivityExpBubble : public Bubble {
public:
	// A little above the block that it comes from.
	static void Create(eAIType kind, int element, const Object &block);
	// What a bubble of this element gives, at a place of the board.
	static void Give(int element, Vec3 place);

	void ReleaseBubble() override;

	DESCRIBED(ActivityExpBubble, Bubble)
};
