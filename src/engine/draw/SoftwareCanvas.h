#pragma once

#include "engine/draw/Canvas.h"
#include "engine/draw/Pixels.h"

// Paints into a picture in memory, for runs without a display and for computers without a graphics card. Pictures are
// smoothed when they are scaled or turned, as a graphics card does it.
class SoftwareCanvas : public Canvas {
public:
	void Begin(int width, int height, Color background) override;
	void Paint(const Quad *quads, int count, const Rect &clip) override;
	Pixels Read() override { return mTarget; }

	const Pixels &Target() const { return mTarget; }

private:
	Pixels mTarget;
};
