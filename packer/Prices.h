#pragma once

#include "packer/CsvTable.h"

struct Award;

namespace packer {

// What things are worth to the player, in diamonds, by the prices in the tables. So the prices can be compared, and the
// bin knows for which things it has to ask.
class Prices {
public:
	Prices(const CsvTable &items, const CsvTable &shop) : mItems(items), mShop(shop) {}

	// Refuses goods for gold or wands that cost more than the same thing does for diamonds, when the player has to buy
	// that gold or those wands; and a price of gold at the money changer's that differs from the one offered to a
	// player with too little.
	void Check(const CsvTable &moneyChanger) const;

	// Whether the player would miss the element: it is worth at least 50 gold, or nobody can say what it is worth.
	bool IsDear(const CsvTable &elements, const CsvTable::Row &element) const;

private:
	// The highest of the element's price, what a tap on it gives, what the pearl merchant pays, and what the three
	// elements are worth that it is combined from. At least 10 on the first level of a chain; 0 when nothing is known.
	double InGold(const CsvTable &elements, const CsvTable::Row &element) const;
	double Of(const std::string &awards) const;
	double OfOne(const Award &award) const;

	const CsvTable &mItems, &mShop;
};

}
