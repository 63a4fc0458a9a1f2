#pragma once

#include "engine/FieldText.h"

#include <initializer_list>
#include <string_view>
#include <vector>

// How many seconds two moments may be apart and still count as one, since frame times do not add up exactly.
inline constexpr float TimeTolerance = 1e-4f;

// How a number changes over time: a list of keys, between which it is interpolated smoothly, with zero slope at each
// key. Before the first key and after the last it is constant.
//
// In templates: `0:0 0.5:1.2 1:1`, time and value. With `straight` in front it is interpolated linearly, with `steps`
// it jumps.
class Curve {
public:
	struct Key {
		float time;
		float value;
	};

	Curve() = default;
	Curve(std::initializer_list<Key> keys) : keys(keys) {}
	static Curve Straight(std::initializer_list<Key> keys)
	{
		Curve curve(keys);
		curve.between = Straightly;
		return curve;
	}

	bool Empty() const { return keys.empty(); }
	// Returns the value at a moment; 0 for an empty curve.
	float At(float time) const;

	std::vector<Key> keys; // sorted by time
	enum { Smoothly, Straightly, InSteps } between = Smoothly;
};

// Reads several curves with the same moments, such as the x, y and z of a position: `0:0,0,0 0.5:10,0,0`. A colour like
// #ffffff counts as its four parts, yes and no as 1 and 0. Throws a FieldError when the keys differ in their count of
// values, or are not sorted by time.
std::vector<Curve> ReadCurves(std::string_view text);

template <>
struct FieldText<Curve> {
	static void Read(Curve &field, std::string_view text, FieldReader &);
};
