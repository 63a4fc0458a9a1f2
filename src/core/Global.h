#pragma once

#include "engine/DateTime.h"
#include "engine/Record.h"
#include "engine/World.h"

#include <cstdint>
#include <string_view>
#include <vector>

// Second names for functions of the engine, and helpers that pack small numbers into one. The game calls the engine
// directly. Lists of numbers are read in NumberLists.h, and StraightLines.h finds the edge of the view.
namespace Global {
// The time since 1970 in the device's local time, not in UTC.
inline std::int64_t TimeNowMS()
{
	return std::int64_t(DateTime::Now().SecondsSince(DateTime::UnixStart()) * 1000);
}
inline int TimeNowS()
{
	return int(TimeNowMS() / 1000);
}

// All objects of a name, or the first one, in the tree of `root`; hidden ones count.
inline std::vector<Ref<Object>> GetTransforms(const Object &root, std::string_view name)
{
	return root.FindAllInTree(name);
}
inline Ref<Object> GetTransform(const Object &root, std::string_view name)
{
	return root.FindInTree(name);
}
inline void DestroyChildrenImmediate(Object &t)
{
	for (const Ref<Object> &child : t.Children())
		DestroyNow(child);
}

// Convert records to bytes and back.
template <class T>
std::string ObjectToBytes(const T &record)
{
	return Encode(record);
}
template <class T>
T BytesToObject(std::string_view bytes)
{
	return Decode<T>(bytes);
}

constexpr unsigned MAKE_RID(unsigned a, unsigned b, unsigned c, unsigned d)
{
	return a << 24 | b << 16 | c << 8 | d;
}
constexpr int GENERATE_TANKUUID(int tank, int index)
{
	return tank | int(unsigned(index) << 16);
}
constexpr int LOW_WORD(int v)
{
	return v & 0xffff;
}
constexpr int HIG_WORD(int v)
{
	return v >> 16;
}
}
