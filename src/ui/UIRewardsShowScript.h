#pragma once

#include "config/ShopItemInfo.h"
#include "engine/Component.h"
#include "engine/Handler.h"

#include <string>
#include <vector>

class Grid;
class Label;

// The window that shows what the player has won, one thing after another.
class UIRewardsShowScript : public Component {
public:
	// Adds rewards to those that are shown already.
	void Open(const std::vector<ShopItemInfo> &rewards, const std::string &title, Handler<> operaEvent);
	// Adds rewards that are shown in a new window when this one is closed.
	void SetRewardData(const std::vector<ShopItemInfo> &data);

	void OnConfirm() { OnClose(); }
	void OnClose();

protected:
	void OnCreated() override;

private:
	void AddBagItem(const ShopItemInfo &data);

	// Filled in by the template.
	Ref<Label> mLabelTitle;
	Ref<Grid> mRewardRoot;
	Ref<Object> mRewardItemPrefab;

	double mOpenTime = 0;
	Multicast<> mRewardsOperaEvent;
	std::vector<ShopItemInfo> mRewardData;

	DESCRIBED(UIRewardsShowScript, Component)
};
