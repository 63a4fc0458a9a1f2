#pragma once

#include "engine/Math.h"

#include <cstdint>
#include <string_view>
#include <vector>

class Object;

// Small things that everybody needs.
struct Global {
	// The whole numbers of a list such as "1#2#3"; an empty text is an empty list. A part that is no number is a
	// FormatError.
	static std::vector<int> SplitToIntArray(std::string_view src, char separator);

	// Since 1970 by the clock on the wall, not by UTC.
	static std::int64_t TimeNowMS();
	static int TimeNowS() { return int(TimeNowMS() / 1000); }

	// Where the line from the middle of a rectangle through a point leaves it: how far a point lies outside is the
	// distance from there. For the middle itself it is the middle.
	static Vec2 IntersectionWithRayFromCenter(const Rect &r, Vec2 p);

	static void DestroyChildrenImmediate(Object &t);
};
