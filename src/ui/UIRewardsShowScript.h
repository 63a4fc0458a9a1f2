#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <vector>

class Grid;
struct ShopItemInfo;

// What the player has won, one thing after another.
class UIRewardsShowScript : public Component {
public:
	// Adds to what is shown already.
	void Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent);

	void OnConfirm() { OnClose(); }
	void OnClose();

private:
	void AddBagItem(const ShopItemInfo &data);

	// Filled in by the template.
	Ref<Grid> mRewardRoot;
	Ref<Object> mRewardItemPrefab;

	Handler<> mRewardsOperaEvent;

	DESCRIBED(UIRewardsShowScript, Component)
};
