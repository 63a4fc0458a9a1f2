#pragma once

#include "screens/home/CountdownScript.h"

class Grid;
class Sprite;
class UIRichText;
class UITextureInfo;

// What is special on Wednesdays and Thursdays (see SpecialActivity.h), and for how long. The board carries it out;
// these windows only explain it.

// Opens the window of the one that runs now, if any.
void OpenSpecialActivity();

class FenroEnergyActivityScript : public CountdownScript {
public:
	static void Open(int iLeftTime);

	DESCRIBED(FenroEnergyActivityScript, CountdownScript)
};

class FenroBuildSpeedActivityScript : public CountdownScript {
public:
	static void Open(int iLeftTime);

	DESCRIBED(FenroBuildSpeedActivityScript, CountdownScript)
};

class FenroGoldSpeedUpActivityScript : public CountdownScript {
public:
	static void Open(int iLeftTime);

private:
	Ref<UIRichText> mRichText; // filled in by the template

	DESCRIBED(FenroGoldSpeedUpActivityScript, CountdownScript)
};

// One thing that the pearl merchants buy, and for how much.
class FenroPearlMerchantsActivityItemScript : public Component {
public:
	void SetDisplay(int element, int gold, bool hasNext);

private:
	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mCostLabel;
	Ref<Sprite> mArrowSpt;

	DESCRIBED(FenroPearlMerchantsActivityItemScript, Component)
};

class FenroPearlMerchantsActivityScript : public CountdownScript {
public:
	static void Open(int iLeftTime);

private:
	void SetItemDisplay();
	void OnFindClick();

	// Filled in by the template.
	Ref<Grid> mItemRootGo;
	Ref<Object> mItem;

	DESCRIBED(FenroPearlMerchantsActivityScript, CountdownScript)
};

// A bee that helps for some days.
class FenroLoginWorkerActivityScript : public CountdownScript {
public:
	static void Open();

private:
	std::string TimeText(int seconds) const override;

	DESCRIBED(FenroLoginWorkerActivityScript, CountdownScript)
};

// A timed activity that has been announced: its name, and when it begins.
class FenroScheduleTipScript : public CountdownScript {
public:
	static void Open(int activity);

private:
	std::string TimeText(int seconds) const override;

	// Filled in by the template.
	Ref<Label> mLabelName;
	Ref<UITextureInfo> mTextureInfoBg;

	DESCRIBED(FenroScheduleTipScript, CountdownScript)
};
