#pragma once

#include "windows/UIWindowSgl.h"

class Label;
class Sprite;
class UITextureInfo;

// The window about a feature that is still locked: says what it will be, and when it opens.
class FunctionLockPanelScript : public Component {
public:
	// Shows what the table "FunctionOpen" says of the feature, or else the level at which it opens. A number that the
	// table does not have changes nothing.
	void Show(int iFunctionID, int iLevel);
	void OnCloseClick();

private:
	Ref<UITextureInfo> mTextureInfo;
	Ref<Sprite> mSpriteIcon; // the icon, for a feature without a picture
	Ref<Label> mLabelDes;
	Ref<Label> mLabelTitle;

	DESCRIBED(FunctionLockPanelScript, Component)
};

class FunctionLockPanelSgel : public UIWindowSgl<FunctionLockPanelSgel, FunctionLockPanelScript> {
public:
	static void Open(int iFunctionID, int iLevel);

	DESCRIBED(FunctionLockPanelSgel, WindowOpener)
};
