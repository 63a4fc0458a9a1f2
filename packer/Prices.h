#pragma once

#include "packer/CsvTable.h"

struct Award;

namespace packer {

// What things are worth to the player, in diamonds, as the tables sell them. So those know each other's prices, and the
// bin knows what it must ask about.
class Prices {
public:
	Prices(const CsvTable &items, const CsvTable &shop) : mItems(items), mShop(shop) {}

	// Refuses what costs more, when the player buys the gold or wands for it, than the same thing does for diamonds;
	// and gold that has another price at the money changer's than for somebody who has too little.
	void Check(const CsvTable &moneyChanger) const;

	// Whether the player would miss it: it is worth 50 gold, or nobody can say what it is worth.
	bool IsDear(const CsvTable &elements, const CsvTable::Row &element) const;

private:
	// What it is sold for, what a tap on it gives, or what three of the things are worth that it is made of; 0 when
	// nobody can say.
	double InGold(const CsvTable &elements, const CsvTable::Row &element) const;
	double Of(const std::string &awards) const;
	double OfOne(const Award &award) const;

	const CsvTable &mItems, &mShop;
};

}
