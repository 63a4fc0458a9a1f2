#pragma once

#include "ui/QVBaseCellScript.h"

#include <vector>

class Label;
class UITextureInfo;
struct ShopItemInfo;

// A small cell with one reward, one cost or one thing of the bag: its picture and how many. Heroes do not show yet.
class VornBagItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(const ShopItemInfo &item);

private:
	// Filled in by the template.
	Ref<Label> mLabelName; // the number, when there is more than one
	Ref<UITextureInfo> mTextureItem1;
	std::vector<Ref<Object>> mStarObjs; // the level of a piece of equipment

	DESCRIBED(VornBagItemScript, QVBaseCellScript)
};
