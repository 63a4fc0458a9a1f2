#include "core/Global.h"

#include "engine/DateTime.h"
#include "engine/Text.h"
#include "engine/World.h"

std::vector<int> Global::SplitToIntArray(std::string_view src, char separator)
{
	std::vector<int> numbers;
	if (!src.empty())
		for (const std::string &part : Split(src, separator))
			numbers.push_back(ReadInt(part));
	return numbers;
}

std::int64_t Global::TimeNowMS()
{
	return std::int64_t(DateTime::Now().SecondsSince(DateTime::UnixStart()) * 1000);
}

Vec2 Global::IntersectionWithRayFromCenter(const Rect &r, Vec2 p)
{
	const Vec2 centre = r.Centre(), ray = p - centre;
	if (ray == Vec2(0))
		return centre;
	const Vec2 reach = Vec2(r.Width(), r.Height()) / 2.0f / glm::abs(ray);
	return centre + ray * glm::min(reach.x, reach.y);
}

void Global::DestroyChildrenImmediate(Object &t)
{
	for (const Ref<Object> &child : t.Children())
		DestroyNow(child);
}
