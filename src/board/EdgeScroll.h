#pragma once

#include "engine/Math.h"

// Scrolls the view while the player holds something near its edge. The board must not move under a player who only
// wants to drop something there: so scrolling begins when the hand has come to rest near the edge, and what was picked
// up there has to leave the edge once before.
class EdgeScroll {
public:
	// Where the hand is in this frame.
	void HoldAt(Vec2 pixel);
	// The hand holds something over the bin: the view stays.
	void Pause();
	void End();

private:
	bool HasRested(Vec2 point);
	void Push(Vec2 way);

	bool mHasBeenInside = false; // since it was picked up
	bool mIsPushing = false;
	Vec2 mRestsAt{-1}; // in parts of the view, and since when
	double mSince = 0;
};
