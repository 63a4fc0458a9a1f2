#pragma once

#include "ui/ChoiceBoxScript.h"
#include "windows/UIWindowSgl.h"

class Animator;
class Sprite;
class UITextureInfo;

// Asks whether the player wants to buy a hero: who it is, and the price.
class UIBuyTankMessageBoxScript : public ChoiceBoxScript {
public:
	void OnCloseEvent() override;

protected:
	void ShowBody(const MessageBoxData &data) override;

private:
	// Filled in by the template.
	Ref<Label> mName;
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mCostNum;
	Ref<Sprite> mSpriteCost;

	DESCRIBED(UIBuyTankMessageBoxScript, ChoiceBoxScript)
};

// The callback receives the answer, and must close the box with PopHidden.
class UIBuyTankMessageBoxSgl : public UIWindowSgl<UIBuyTankMessageBoxSgl, UIBuyTankMessageBoxScript> {
public:
	static void Open(const MessageBoxData &data, OnEventCallBack callback);

	DESCRIBED(UIBuyTankMessageBoxSgl, WindowOpener)
};
