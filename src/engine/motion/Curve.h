#pragma once

#include "engine/FieldText.h"

#include <initializer_list>
#include <string_view>
#include <vector>

// Frame times do not add up exactly.
inline constexpr float TimeTolerance = 1e-4f;

// How a number changes over time: its values at some moments, and a smooth way from each to the next that begins and
// ends at rest. Before the first moment and after the last it stays as it is there.
//
// In templates: `0:0 0.5:1.2 1:1`, time and value. With `straight` in front it goes evenly from each to the next, with
// `steps` it jumps.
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
	// 0 for an empty curve.
	float At(float time) const;

	std::vector<Key> keys; // by rising time
	enum { Smoothly, Straightly, InSteps } between = Smoothly;
};

// Several curves with the same moments, such as the three of a place: `0:0,0,0 0.5:10,0,0`. A colour like #ffffff
// counts as its four parts, yes and no as 1 and 0. Throws a FieldError when the keys differ in their count of values,
// or one comes before the one in front of it.
std::vector<Curve> ReadCurves(std::string_view text);

template <>
struct FieldText<Curve> {
	static void Read(Curve &field, std::string_view text, FieldReader &);
};
