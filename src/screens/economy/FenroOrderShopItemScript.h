#pragma once

#include "engine/Component.h"

class Sprite;
class UITextureInfo;

// A building in the order book: its picture, the state of its order, and a lock while it has not been built.
class FenroOrderShopItemScript : public Component {
public:
	void SetDisplay(int iElementShopID);
	void SetSelectState(bool isSelected);
	int ElementShopID() const { return mElementShopID; }

private:
	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Sprite> mSpriteState;
	Ref<Object> mLockObj;
	Ref<Object> mSelectState;

	int mElementShopID = 0;

	DESCRIBED(FenroOrderShopItemScript, Component)
};
