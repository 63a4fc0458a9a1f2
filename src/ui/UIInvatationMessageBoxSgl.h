#pragma once

#include "ui/ChoiceBoxScript.h"
#include "windows/UIWindowSgl.h"

class UITextureInfo;

// The message box with another player's invitation to a battle: shows who he is, and his rank or that of his team.
class UIInvatationMessageBoxScript : public ChoiceBoxScript {
protected:
	void ShowBody(const MessageBoxData &data) override;

private:
	// Filled in by the template.
	Ref<Label> mContent;
	Ref<UITextureInfo> mHead;
	Ref<Object> mRankObj, mDanObj; // the parents of the player's own rank, and of his team's
	Ref<Label> mLabelLevel;
	std::vector<Ref<Object>> mRankStars, mRankMaxStars; // the stars that are won, and all that can be won

	DESCRIBED(UIInvatationMessageBoxScript, ChoiceBoxScript)
};

// The callback gets the answer and closes the box with PopHidden.
class UIInvatationMessageBoxSgl : public UIWindowSgl<UIInvatationMessageBoxSgl, UIInvatationMessageBoxScript> {
public:
	static void Open(const MessageBoxData &data, OnEventCallBack callback);

	DESCRIBED(UIInvatationMessageBoxSgl, WindowOpener)
};
