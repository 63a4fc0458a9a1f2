#pragma once

#include "elements/CustomerOrders.h"
#include "ui/QVBaseCellScript.h"

class Grid;
class Label;
class Sprite;
class UITextureInfo;

// One order in a list: its goods, the materials that it takes and how many of them the player has, and how far it is.
// While the player's level is too low for the order, a lock and the needed level stand in place of the amounts.
class FenroOrderItemScript : public QVBaseCellScript {
public:
	void SetDisplay(int iElementID, CustomerOrders::FenroOrderState type);
	void SetOrderClickState(bool isSelected);

private:
	void ShowMaterials(const std::string &materials, bool isLocked);

	// Filled in by the template.
	Ref<UITextureInfo> mOrderTarget;
	std::vector<Ref<UITextureInfo>> mOrderRewards;
	Ref<Grid> mRewardGrid;
	Ref<Sprite> mTip;
	Ref<Object> mLock;
	Ref<Label> mLabelLock;
	Ref<Label> mLabelName;
	Ref<Object> mSelectBgObj;

	int mElementID = 0;

	DESCRIBED(FenroOrderItemScript, QVBaseCellScript)
};
