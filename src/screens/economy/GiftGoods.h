#pragma once

#include "engine/Component.h"

#include <string>
#include <vector>

class Grid;
class Label;
class UITextureInfo;
namespace QVGame {
struct StoreItem;
}

// One thing in a pack for real money, as it is shown.
struct GiftThing {
	int element = 0;     // the element, if it is one
	std::string picture; // else the name of its picture
	std::string unit;    // a small picture beside the number, or empty
	std::string count;   // the number, as it is written
};
// What a pack shows. Its row's mIconName lists "picture#unit#count" for each thing, with "Null" for no unit, or three
// things in seven fields without units. If it is empty, the pack shows the elements in mReward.
std::vector<GiftThing> ThingsOf(const QVGame::StoreItem &row);

// Whether the store takes no money for a product: then nothing is said of its value.
bool IsForNothing(const std::string &productID);

// Returns the text that says how much more a pack gives than the market, from its row's mPercentage: "500%".
std::string WorthText(int percentage);

// The things in a pack and how much more it gives than the market. Cells that are not needed hide.
class GiftGoods : public Component {
public:
	void Show(const QVGame::StoreItem &row);

private:
	// Filled in by the template, a cell with "Texture", "Unit" and "Label" for each thing.
	std::vector<Ref<Object>> mItems;
	Ref<Grid> mGrid;
	Ref<Label> mLabelPercentage;

	DESCRIBED(GiftGoods, Component)
};

// On the object of a button's label: shows what a pack costs, in the store's own words or, until the store has
// answered, in dollars by the table. The button is grey while the pack cannot be bought yet.
class ProductPrice : public Component {
public:
	void Show(const std::string &productID);

protected:
	void OnCreated() override;

private:
	void Draw();

	std::string mProductID;

	DESCRIBED(ProductPrice, Component)
};
