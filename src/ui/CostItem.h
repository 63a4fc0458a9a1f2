#pragma once

#include "ui/GameItemScript.h"

// One part of a price. Its number is red when the player has too little of it.
class CostItem : public GameItemScript {
public:
	void SetDisplay(const GSProto::AwardUnit &cost);
	bool IsEnough() const { return iLackValue == 0; }
	int LackValue() const { return iLackValue; }

	// Returns whether the player can pay all of these costs. If he has too little gold or too few diamonds, he is
	// offered more.
	static bool ExecuteCostDetection(const std::vector<Ref<CostItem>> &costItems);

private:
	int mPropId = 0; // the number of the counter that pays for it; 0: an item
	int iLackValue = 0;

	DESCRIBED(CostItem, GameItemScript)
};
