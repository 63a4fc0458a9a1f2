#include "engine/draw/Canvas.h"

#include "engine/draw/TextureImage.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

int FirstPixel(float edge)
{
	return int(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f));
}

PixelArea PixelsIn(const Rect &rect, int viewHeight)
{
	return {FirstPixel(rect.left), FirstPixel(viewHeight - rect.top), FirstPixel(rect.right),
		FirstPixel(viewHeight - rect.bottom)};
}

PixelArea Common(const PixelArea &one, const PixelArea &other)
{
	return {std::max(one.left, other.left), std::max(one.top, other.top), std::min(one.right, other.right),
		std::min(one.bottom, other.bottom)};
}

PixelArea Around(const PixelArea &one, const PixelArea &other)
{
	return {std::min(one.left, other.left), std::min(one.top, other.top), std::max(one.right, other.right),
		std::max(one.bottom, other.bottom)};
}

TextureImage &ImageForSizeOf(const Quad &quad)
{
	float wide = quad.part.Width() * quad.image->width / glm::max(glm::distance(quad.corners[0], quad.corners[1]), 1.f);
	float high =
		quad.part.Height() * quad.image->height / glm::max(glm::distance(quad.corners[0], quad.corners[3]), 1.f);
	TextureImage *image = quad.image;
	for (float shrink = glm::min(glm::abs(wide), glm::abs(high)); shrink >= 1.5f && image->width > 1; shrink /= 2)
		image = &image->Half();
	return *image;
}
