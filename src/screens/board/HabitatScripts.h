#pragma once

#include "screens/board/RestingScript.h"

#include <vector>

class UIRichText;
class UITextureInfo;

// The windows about a habitat. It grows by what it eats, and with each level becomes another element that pays more.

// The window of a habitat: shows how far the habitat has grown, what the next harvest brings, and how long it still
// rests.
class FenroHabitatScript : public RestingScript {
public:
	// Nothing opens for a block that has no levels.
	static void Open(int blockId, int seconds, const OnEventCallBack &speedUp);

protected:
	void OnTimeOver() override;

private:
	void ShowHarvest(const std::string &harvest);
	void OnHelpClick();

	// Filled in by the template.
	Ref<Label> mLabelTitle;
	Ref<UITextureInfo> mTextureInfoItem;
	Ref<Label> mLabelItemNum;
	Ref<UIRichText> mRichTextDes;

	int mBlockID = 0;

	DESCRIBED(FenroHabitatScript, RestingScript)
};

// The banner for a habitat that has reached a new level.
class FenroHabitatUpgradeScript : public FenroUI {
public:
	static void Open();

private:
	void OnBtnClick();

	double mStaysUntil = 0; // in game time

	DESCRIBED(FenroHabitatUpgradeScript, FenroUI)
};

// Explains what feeds a habitat, and what the player gets for that.
class FenroHabitatTipScript : public FenroUI {
public:
	static void Open(int noticeId);

private:
	Ref<Label> mLabelTitle;
	std::vector<Ref<Label>> mLabelDes;
	std::vector<Ref<UITextureInfo>> mTextureAnimals;
	Ref<UITextureInfo> mTextureBigAnimal;
	Ref<UITextureInfo> mTextureHabitat;
	Ref<UITextureInfo> mTextureHabitat2;

	DESCRIBED(FenroHabitatTipScript, FenroUI)
};

// What a habitat eats, and how many points each food is worth.
class FenroHabitatHelpScript : public FenroUI {
public:
	static void Open(int habitatId);

private:
	std::vector<Ref<UITextureInfo>> mLeftTextureInfos, mLeftTexture2Infos;
	std::vector<Ref<Label>> mLeftElementExps;
	Ref<UITextureInfo> mRightTexture;

	DESCRIBED(FenroHabitatHelpScript, FenroUI)
};
