#pragma once

#include "engine/Component.h"
#include "records/gs_shared.h"

#include <vector>

struct EventArgs_UIPropertyRefresh;

// On the object of a label: shows what something costs in the game's own money. While the player has too little, the
// price is red, and on a button it gets a white edge, so that colour-blind players notice it, too. It follows every
// change of the player's counters, even while it is hidden:
//
//     PriceFigure::Of(*mLabelCost).Show(price);
class PriceFigure : public Component {
public:
	static PriceFigure &Of(const Component &label);
	void Show(std::vector<GSProto::AwardUnit> price);

protected:
	void OnCreated() override;

private:
	void HandleCounterEvent(const EventArgs_UIPropertyRefresh &change);
	void Draw();

	std::vector<GSProto::AwardUnit> mPrice;
	bool mIsTooDear = false;
	Color mOtherEdge{1, 1, 1, 1}; // the outline that the label does not have now: white while the player can pay

	DESCRIBED(PriceFigure, Component)
};
