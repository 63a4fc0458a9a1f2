#pragma once

#include "garden/rules/Land.h"

#include <optional>

// How the clouds lie over closed land: small ones along its border, large ones far inside, and here and there one with
// something peeping out of it. The place decides, not chance, so that a board looks the same each time.
struct CloudSpot {
	int depth = 0;        // how many cells away the nearest unlocked one is, up to 5; 0 on unlocked land
	bool isSight = false; // something peeps out of it
	float size = 1;
	float right = 0, up = 0; // how far it is moved from the middle of its cell, in cells
	unsigned choice = 0;     // which of several clouds it is

	bool operator==(const CloudSpot &) const = default;
};

// Returns the cloud on a cell; none where the clouds of other cells cover it.
std::optional<CloudSpot> CloudAt(const Land &land, Cell cell);
