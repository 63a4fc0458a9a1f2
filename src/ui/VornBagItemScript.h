#pragma once

#include "config/ShopItemInfo.h"
#include "ui/QVBaseCellScript.h"

#include <vector>

class Grid;
class Label;
class Sprite;
class UITextureInfo;

// A small cell with one reward, one cost or one thing of the bag: its picture and how many. A hero has a frame and a
// ground that tell his quality, his stars, and the sign of his people.
class VornBagItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(const ShopItemInfo &item);
	// While the cell is held, a tip says what it shows.
	void TouchPressed(bool isPressed) override;

protected:
	// Filled in by the template.
	Ref<Label> mLabelName; // the number, when there is more than one

private:
	void ShowHero();
	void SetTankStar(int num);

	Ref<UITextureInfo> mTextureItem1;
	std::vector<Ref<Object>> mStarObjs; // stars for the level of a piece of equipment
	Ref<Sprite> mChipsItemObj;          // the frame of a hero, and the parent of his other parts
	Ref<UITextureInfo> mTextureHeroInfo;
	Ref<Sprite> mQulityBg, mRace;
	std::vector<Ref<Object>> mStarObj;
	Ref<Grid> mStarRoot;

	ShopItemInfo mDate;

	DESCRIBED(VornBagItemScript, QVBaseCellScript)
};
