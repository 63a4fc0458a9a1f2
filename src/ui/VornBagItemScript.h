#pragma once

#include "model/ShopItemInfo.h"
#include "ui/QVBaseCellScript.h"

#include <vector>

class Label;
class UITextureInfo;

// A small cell with one reward, one cost or one thing of the bag: its picture and how many. Heroes do not show yet.
class VornBagItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(const ShopItemInfo &item);
	// Held, it says what it shows.
	void TouchPressed(bool isPressed) override;

protected:
	// Filled in by the template.
	Ref<Label> mLabelName; // the number, when there is more than one

private:
	Ref<UITextureInfo> mTextureItem1;
	std::vector<Ref<Object>> mStarObjs; // the level of a piece of equipment

	ShopItemInfo mDate;

	DESCRIBED(VornBagItemScript, QVBaseCellScript)
};
