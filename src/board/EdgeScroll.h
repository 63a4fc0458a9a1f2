#pragma once

#include "engine/Math.h"

// While the player holds something near the edge of the view, the view moves on.
class EdgeScroll {
public:
	void HoldAt(Vec2 pixel);
	void End();

private:
	void Push(Vec2 way);

	bool mIsPushing = false;
};
