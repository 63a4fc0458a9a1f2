#pragma once

#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Record.h"

#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

// Small things that everybody needs.
struct Global {
	// The whole numbers of a list such as "1#2#3"; an empty text is an empty list. A part that is no number is a
	// FormatError.
	static std::vector<int> SplitToIntArray(std::string_view src, char separator);
	static std::vector<float> SplitToFloatArray(std::string_view src, char separator);
	// A whole number, decimal or else hexadecimal; 0 when it is neither.
	static int AdvanceAtoi(std::string_view text);

	// Since 1970 by the clock on the wall, not by UTC.
	static std::int64_t TimeNowMS();
	static int TimeNowS() { return int(TimeNowMS() / 1000); }

	// Where the line from the middle of a rectangle through a point leaves it: how far a point lies outside is the
	// distance from there. For the middle itself it is the middle.
	static Vec2 IntersectionWithRayFromCenter(const Rect &r, Vec2 p);

	// All objects of a name, or the first one, from this one downwards; hidden ones count.
	static std::vector<Ref<Object>> GetTransforms(const Object &root, std::string_view name)
	{
		return root.FindAllInTree(name);
	}
	static Ref<Object> GetTransform(const Object &root, std::string_view name) { return root.FindInTree(name); }
	static void DestroyChildrenImmediate(Object &t);

	// The way something takes that comes from d and bounces off a surface. The normal n has the length 1.
	static Vec3 computeReflectionDirection(Vec3 d, Vec3 n) { return d - 2 * glm::dot(d, n) * n; }

	// Records as bytes and back.
	template <class T>
	static std::string ObjectToBytes(const T &record)
	{
		return Encode(record);
	}
	template <class T>
	static T BytesToObject(std::string_view bytes)
	{
		return Decode<T>(bytes);
	}

	// Several small numbers in one.
	static constexpr unsigned MAKE_RID(unsigned a, unsigned b, unsigned c, unsigned d)
	{
		return a << 24 | b << 16 | c << 8 | d;
	}
	static constexpr int GENERATE_TANKUUID(int tank, int index) { return tank | int(unsigned(index) << 16); }
	static constexpr int LOW_WORD(int v) { return v & 0xffff; }
	static constexpr int HIG_WORD(int v) { return v >> 16; }
};
