#pragma once

#include "windows/UIWindowSgl.h"

#include <vector>

class Grid;
struct ShopItemInfo;

// What the player has just been given, on a small paper tag that goes by itself. Where he should look at it in peace,
// the window UIRewardsShowSgl says it.
class RewardTag : public Component {
public:
	void Show(const std::vector<ShopItemInfo> &rewards);
	void OnRead();

private:
	// Filled in by the template.
	Ref<Grid> mGrid;
	Ref<Object> mCell;

	DESCRIBED(RewardTag, Component)
};

class RewardTagSgl : public UIWindowSgl<RewardTagSgl, RewardTag> {
	DESCRIBED(RewardTagSgl, WindowOpener)
};
