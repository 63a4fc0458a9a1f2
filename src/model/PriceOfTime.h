#pragma once

#include <string>

// What it costs to skip a wait: gold while the activity runs that speeds up for gold, else diamonds.
struct PriceOfTime {
	int currency;        // 1 gold, 2 diamonds
	std::string picture; // of the currency
	int cost;

	static PriceOfTime Of(int seconds);
};
