#pragma once

#include "ui/ChoiceBoxScript.h"
#include "windows/UIWindowSgl.h"

class UITextureInfo;

// Another player invites to a battle: who it is, and how good he or his team is.
class UIInvatationMessageBoxScript : public ChoiceBoxScript {
protected:
	void ShowBody(const MessageBoxData &data) override;

private:
	// Filled in by the template.
	Ref<Label> mContent;
	Ref<UITextureInfo> mHead;
	Ref<Object> mRankObj, mDanObj; // around the player's own rank, and that of the team
	Ref<Label> mLabelLevel;
	std::vector<Ref<Object>> mRankStars, mRankMaxStars; // won, and to be won

	DESCRIBED(UIInvatationMessageBoxScript, ChoiceBoxScript)
};

// The callback gets the answer and closes the box with PopHidden.
class UIInvatationMessageBoxSgl : public UIWindowSgl<UIInvatationMessageBoxSgl, UIInvatationMessageBoxScript> {
public:
	static void Open(const MessageBoxData &data, OnEventCallBack callback);

	DESCRIBED(UIInvatationMessageBoxSgl, WindowOpener)
};
