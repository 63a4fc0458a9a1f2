#pragma once

#include "ui/GameItemScript.h"

// One part of a price. Its number is red when the player has too little of it.
class CostItem : public GameItemScript {
public:
	void SetDisplay(const GSProto::AwardUnit &cost);
	bool IsEnough() const { return iLackValue == 0; }
	int LackValue() const { return iLackValue; }

	// Whether the player can pay all of it. If gold or diamonds are missing, the player is offered more.
	static bool ExecuteCostDetection(const std::vector<Ref<CostItem>> &costItems);

private:
	int mPropId = 0; // the counter that it is paid from
	int iLackValue = 0;

	DESCRIBED(CostItem, GameItemScript)
};
