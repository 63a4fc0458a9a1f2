#include "engine/ui/FullScreenImage.h"

#include "engine/Device.h"
#include "engine/DrawContext.h"

#include <limits>

DESCRIBE(FullScreenImage, color, size)

void FullScreenImage::OnDraw(const DrawContext &context)
{
	const Vec2 covered = size == Vec2(0) ? ThisDevice().ScreenSize() : size;
	context.list.AddArea(
		{.sorting = std::numeric_limits<short>::max()}, {}, {0, 0, covered.x, covered.y}, {.color = color});
}
