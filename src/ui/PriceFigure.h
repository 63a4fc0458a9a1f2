#pragma once

#include "engine/Component.h"
#include "records/gs_shared.h"

#include <vector>

struct EventArgs_UIPropertyRefresh;

// Beside a label: what something costs in the game's own money. It is rose while the player has too little, whatever
// changes that, also while nobody sees it:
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

	DESCRIBED(PriceFigure, Component)
};
