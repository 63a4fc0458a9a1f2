#pragma once

#include <string>

// The price of skipping a wait: in gold while an activity offers that, otherwise in diamonds.
struct PriceOfTime {
	int currency;        // 1 gold, 2 diamonds
	std::string picture; // the name of the currency's picture
	int cost;

	static PriceOfTime Of(int seconds);
};
