#pragma once

#include "packer/CsvTable.h"

struct Award;

namespace packer {

// Says what things are worth to the player, in diamonds, by the prices in the tables. So the prices can be compared,
// and the game knows which elements the player may not throw away without being asked.
class Prices {
public:
	Prices(const CsvTable &items, const CsvTable &shop) : mItems(items), mShop(shop) {}

	// Throws a SourceError when goods for gold or wands cost a player who has to buy that gold or those wands more than
	// the shop asks for the same goods in diamonds. Also when the money changer sells gold at another price than the
	// one at which a player gets the gold that he lacks for something.
	void Check(const CsvTable &moneyChanger) const;

	// Whether the player would miss the element: it is worth at least 50 gold, or nobody can say what it is worth.
	bool IsDear(const CsvTable &elements, const CsvTable::Row &element) const;

private:
	// Returns what an element is worth in gold: the highest of its price, what a tap on it gives, what the pearl
	// merchant pays, and what the three elements are worth that it is combined from. At least 10 on the first level of
	// a chain; 0 when nothing is known.
	double InGold(const CsvTable &elements, const CsvTable::Row &element) const;
	double Of(const std::string &awards) const;
	double OfOne(const Award &award) const;

	const CsvTable &mItems, &mShop;
};

}
