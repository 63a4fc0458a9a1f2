#pragma once

#include "windows/FenroUI.h"

#include <vector>

class Grid;
class Label;
class ProgressBar;
class RotationTween;
class Sprite;
class Tuvo;
class UITextureInfo;

// The house of the pets, small workers that learn by what they gather. Each level that a pet reaches leaves a present
// here.

// A cell of the house: one pet, or the shadow of one that the player does not have yet. The last cell stands for pets
// of later versions.
class FenroPetHouseItemScript : public Component {
public:
	void SetDisplay(int petId);
	int PetID() const { return mPetID; }

private:
	void ShowPet(const Tuvo &pet);
	void OnFindClick();

	// Filled in by the template.
	Ref<Sprite> mSpritePet;
	Ref<Label> mLabelLevel;
	Ref<Label> mLabelProgress;
	Ref<ProgressBar> mProgressExp;
	Ref<Sprite> mSpriteGift;
	Ref<Object> mGiftRewardObj;
	Ref<Label> mLabelGiftNum;
	Ref<Object> mLockObj;
	Ref<Object> mDetailObj;
	Ref<Label> mLabelPetName;
	Ref<Sprite> mSpriteBg2;

	int mPetID = 0; // 0: the cell for later pets

	DESCRIBED(FenroPetHouseItemScript, Component)
};

class FenroPetHouseScript : public FenroUI {
public:
	static void Open();
	void CloseUI() override;

private:
	void OnItemClick(const Ref<Object> &gift);

	Ref<Grid> mGrid;
	Ref<Object> mCell;

	DESCRIBED(FenroPetHouseScript, FenroUI)
};

// The window that tells where a pet comes from.
class FenroPetHelpScript : public FenroUI {
public:
	static void Open(int noticeId);

private:
	Ref<Label> mLabelTitle;
	Ref<UITextureInfo> mTextureInfo;
	Ref<UITextureInfo> mTextureInfo1, mTextureInfo2, mTextureInfo3;
	std::vector<Ref<Label>> mLabelDes;

	DESCRIBED(FenroPetHelpScript, FenroUI)
};
