#pragma once

#include "engine/Component.h"

#include <string>

// The sign on land that is for sale: all the ground below the fog of one number. It appears when the area around that
// land is open, and offers the land to a player who taps the sign, or something in that fog. When he has bought the
// land, the fog lifts.
class PurchaseBlock : public Component {
public:
	static void OfferLand(int fog);

protected:
	void OnStart() override;

private:
	void Refresh();
	void OnClick();

	// Filled in by the scene.
	int m_PurchaseGreyBlockId = 0; // the number of the fog
	int m_ShopItemId = 0;          // the item in the bag that marks the land as bought
	int m_StoreItemId = 0;         // mValue of the offer in the store

	Ref<Object> mSign;

	DESCRIBED(PurchaseBlock, Component)
};
