#pragma once

#include "elements/CustomerOrders.h"
#include "ui/QVBaseCellScript.h"

class Grid;
class Label;
class Sprite;
class UITextureInfo;

// One order in a list: its goods, the materials that it takes and how many of them the player has, how far it is, and a
// lock while he has not come far enough for it.
class FenroOrderItemScript : public QVBaseCellScript {
public:
	void SetDisplay(int iElementID, CustomerOrders::FenroOrderState type);
	void SetOrderClickState(bool isSelected);

private:
	void ShowMaterials(const std::string &materials);

	// Filled in by the template.
	Ref<UITextureInfo> mOrderTarget;
	std::vector<Ref<UITextureInfo>> mOrderRewards;
	Ref<Grid> mRewardGrid;
	Ref<Sprite> mTip;
	Ref<Object> mLock;
	Ref<Label> mLabelLock;
	Ref<Object> mSelectBgObj;

	int mElementID = 0;

	DESCRIBED(FenroOrderItemScript, QVBaseCellScript)
};
