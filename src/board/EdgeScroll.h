#pragma once

#include "engine/Math.h"

// Scrolls the view while the player holds something near its edge. The board must not move under a player who only
// wants to drop something there. So scrolling begins only when the finger rests near the edge, and something that was
// picked up near the edge must first have been further inside.
class EdgeScroll {
public:
	// To be called in each frame, with the place of the finger.
	void HoldAt(Vec2 pixel);
	// Stops scrolling for now, for example while the finger is over the bin.
	void Pause();
	void End();

private:
	bool HasRested(Vec2 point);
	void Push(Vec2 way);

	bool mHasBeenInside = false; // whether the finger was further inside since the pick-up
	bool mIsPushing = false;
	Vec2 mRestsAt{-1}; // where the finger rests, as a fraction of the view, and since when
	double mSince = 0;
};
