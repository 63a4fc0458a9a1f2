#pragma once

#include "engine/Math.h"

class TextureImage;
struct Pixels;

// One piece of a picture on the screen.
struct Quad {
	TextureImage *image;
	Vec2 corners[4]; // in pixels from the bottom left of the view: bottom left, bottom right, top right, top left
	Rect part;       // which part of the picture is shown, from 0 to 1; (0, 0) is the bottom left corner
	// Factors for the pixels. Alpha is premultiplied: half transparent white is (0.5, 0.5, 0.5, 0.5). With an alpha of
	// 0 the picture adds its light to what lies below.
	Color factor;
};

// Where quads are painted, one over the other: on the graphics card, or into a picture in memory.
class Canvas {
public:
	virtual ~Canvas() = default;

	virtual void Begin(int width, int height, Color background) = 0;
	// The clip rectangle is in pixels from the bottom left of the view.
	virtual void Paint(const Quad *quads, int count, const Rect &clip) = 0;
	// Returns the picture that has been painted since Begin.
	virtual Pixels Read() = 0;
};

struct PixelArea {
	int left = 0, top = 0, right = 0, bottom = 0;

	bool Empty() const { return left >= right || top >= bottom; }
	bool operator==(const PixelArea &) const = default;
};
// Returns the pixels whose centres lie in a rectangle of the view, with rows counted from the top. So pieces that share
// an edge neither overlap nor leave a gap.
PixelArea PixelsIn(const Rect &rect, int viewHeight);
PixelArea Common(const PixelArea &one, const PixelArea &other);
PixelArea Around(const PixelArea &one, const PixelArea &other);
// Returns the first pixel whose centre lies at or after this place.
int FirstPixel(float edge);

// Returns the quad's image, or a smaller copy of it when the image is painted much smaller than it is.
TextureImage &ImageForSizeOf(const Quad &quad);
