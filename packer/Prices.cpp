#include "packer/Prices.h"

#include "config/AwardList.h"
#include "config/Currencies.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace packer {

namespace {
constexpr int Counter = 1;   // kind of an award
constexpr int ForBoard = 13; // a value of mItemType in the table "Shop"

std::string Told(double diamonds)
{
	return std::to_string(int(std::ceil(diamonds))) + " diamonds";
}
}

double Prices::OfOne(const Award &award) const
{
	const Currency *currency = award.type == Counter ? Currency::Of(award.id) : nullptr;
	const int item = currency ? currency->item : award.id;
	if (item == CounterItem::Diamonds)
		return 1;
	for (const auto &row : mItems.Rows())
		if (mItems.Number(row, "mID") == item)
			return std::atof(mItems.Cell(row, "mDiamondPrice").c_str());
	return 0;
}

double Prices::Of(const std::string &awards) const
{
	double sum = 0;
	for (const Award &award : ReadAwardList(awards))
		sum += OfOne(award) * award.value;
	return sum;
}

void Prices::Check(const CsvTable &moneyChanger) const
{
	const auto isForDiamonds = [this](const CsvTable::Row &row) {
		const std::vector<Award> price = ReadAwardList(mShop.Cell(row, "mClientCost"));
		return price.size() == 1 && price[0].id == eP_Diamond && price[0].value > 0;
	};
	const auto givesAsMuch = [this](const CsvTable::Row &one, const CsvTable::Row &other) {
		return mShop.Cell(one, "mItemID") == mShop.Cell(other, "mItemID") &&
			   mShop.Cell(one, "mItemType") == mShop.Cell(other, "mItemType") &&
			   mShop.Number(one, "mCount") >= mShop.Number(other, "mCount");
	};
	for (const auto &row : mShop.Rows()) {
		const double price = isForDiamonds(row) ? 0 : Of(mShop.Cell(row, "mClientCost"));
		for (const auto &other : mShop.Rows())
			if (price > 0 && givesAsMuch(other, row) && isForDiamonds(other))
				if (const double diamonds = Of(mShop.Cell(other, "mClientCost")); diamonds < price)
					throw SourceError(row.place, "whoever lacks the money for it pays " + Told(price) + ", but " +
													 other.place + " sells it for " + Told(diamonds));
	}
	for (const auto &row : moneyChanger.Rows())
		if (const double price = std::ceil(Of("1#1#" + moneyChanger.Cell(row, "mGold")));
			moneyChanger.Number(row, "mDiamond") != price)
			throw SourceError(row.place, "whoever lacks as much gold for something gets it for " + Told(price));
}

double Prices::InGold(const CsvTable &elements, const CsvTable::Row &element) const
{
	constexpr double Seedling = 10;
	double price = 0; // the lowest at which it is sold
	for (const auto &row : mShop.Rows())
		if (mShop.Number(row, "mItemType") == ForBoard &&
			mShop.Cell(row, "mItemID") == elements.Cell(element, "mBlockID"))
			if (const double one = Of(mShop.Cell(row, "mClientCost")) / std::max(1, mShop.Number(row, "mCount"));
				one > 0)
				price = price == 0 ? one : std::min(price, one);
	double worth = std::max(price, Of(elements.Cell(element, "mClickEffect"))) / Of("1#1#1");
	worth = std::max(worth, double(elements.Number(element, "mDisappearGainGold"))); // from the pearl merchant
	const int level = elements.Number(element, "mBlockLv");
	if (level == 1)
		worth = std::max(worth, Seedling);
	for (const auto &row : elements.Rows()) // three of those have become this one
		if (level > 1 && elements.Number(row, "mBlockLv") == level - 1 &&
			elements.Cell(row, "mNextId") == elements.Cell(element, "mBlockID"))
			worth = std::max(worth, 3 * InGold(elements, row));
	return worth;
}

bool Prices::IsDear(const CsvTable &elements, const CsvTable::Row &element) const
{
	constexpr double Dear = 50;
	const double worth = InGold(elements, element);
	return worth == 0 || worth >= Dear;
}

}
