#pragma once

#include "screens/home/CountdownScript.h"

class Grid;
class Sprite;
class UIRichText;
class UITextureInfo;

// The windows about what is special on Wednesdays and Thursdays (see SpecialActivity.h). They only explain it, and tell
// how long it lasts; the board carries it out.

// Opens the window of the special activity that runs now, if any.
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

// A cell with one thing that the pearl merchants buy, and its price.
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

// The window about a bee that helps for some days.
class FenroLoginWorkerActivityScript : public CountdownScript {
public:
	static void Open();

private:
	std::string TimeText(int seconds) const override;

	DESCRIBED(FenroLoginWorkerActivityScript, CountdownScript)
};

// The window about a timed activity that has been announced: its name, and when it begins.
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
