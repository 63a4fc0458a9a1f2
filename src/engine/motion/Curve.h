#pragma once

#include "engine/FieldText.h"

#include <initializer_list>
#include <string_view>
#include <vector>

// How a number changes over time: its values at some moments, and a smooth way from each to the next that begins and
// ends at rest. Before the first moment and after the last it stays as it is there.
//
// In templates: `0:0 0.5:1.2 1:1`, time and value. With `straight` in front it goes on evenly from each to the next.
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
		curve.isStraight = true;
		return curve;
	}

	bool Empty() const { return keys.empty(); }
	// 0 for an empty curve.
	float At(float time) const;

	std::vector<Key> keys; // by rising time
	bool isStraight = false;
};

// Several curves with the same moments, such as the three of a place: `0:0,0,0 0.5:10,0,0`. Throws a FieldError when a
// key has another count of values, or comes before the one in front of it.
void ReadCurves(std::string_view text, Curve *curves, int count);

template <>
struct FieldText<Curve> {
	static void Read(Curve &field, std::string_view text, FieldReader &) { ReadCurves(text, &field, 1); }
};
