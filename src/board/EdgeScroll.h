#pragma once

#include "engine/Math.h"

// While the player holds something near the edge of the view, the view moves on. Whoever only drops something there
// must hit what he aims at: so it begins when the hand has come to rest near the edge, and what was picked up there has
// to leave it once before.
class EdgeScroll {
public:
	// Where the hand is in this frame.
	void HoldAt(Vec2 pixel);
	// The hand holds something over the bin, and moves nothing.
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
