#include "sandbox/tank/Brick.h"

#include "engine/Object.h"
#include "engine/Renderer.h"

DESCRIBE(Brick)

// Returns bounds as wide and high as the brick's picture in the world, and always 1 deep.
Bounds Brick::GetBounds() const
{
	const Ref<Renderer> renderer = GetObject().Get<Renderer>();
	const Rect area = renderer->LocalArea();
	auto toWorld = [&](float x, float up) { return GetObject().ToWorld(Vec3(x, 0, 0) + renderer->LocalUp() * up); };
	Vec3 lowest = toWorld(area.left, area.bottom), highest = lowest;
	for (const Vec3 corner :
		{toWorld(area.right, area.bottom), toWorld(area.left, area.top), toWorld(area.right, area.top)}) {
		lowest = glm::min(lowest, corner);
		highest = glm::max(highest, corner);
	}
	const Vec3 size = highest - lowest;
	return {(lowest + highest) / 2.f, {size.x, size.y, 1}};
}
