#pragma once

#include "engine/Handler.h"
#include "windows/UIWindowSgl.h"

#include <vector>

class InputField;
class Label;

// One of the five stars.
class UIEvaluateItem : public Component {
public:
	void SetLit(bool isLit);

	Handler<Object &> onClickStarEvent;

private:
	void OnClickEvent() { onClickStarEvent(GetObject()); }

	Ref<Object> mValue; // filled in by the template: the lit star

	DESCRIBED(UIEvaluateItem, Component)
};

// The window that asks how the player likes the game. Five stars lead to the public ratings; with fewer, he is asked
// why.
class UIEvaluate : public Component {
public:
	void SetDisplay();

private:
	void HandleClickStar(Object &star);
	void OnLikeEvent();
	void OnSumbitEvent();
	void OnCloseClick();

	// Filled in by the template. The stars' objects are named "0" to "4".
	Ref<Label> mContentLabel;
	Ref<InputField> mInput;
	std::vector<Ref<UIEvaluateItem>> mEvaluateItemArray;
	Ref<Object> mComment, mOK, mStore; // the comment, its button, and the button to the public page
	Ref<Object> mCommentBtn;

	int mStarCnt = 0;        // the index of the pressed star, from 0
	bool mIsComment = false; // whether the comment has been sent

	DESCRIBED(UIEvaluate, Component)
};

class UIEvaluateSgl : public UIWindowSgl<UIEvaluateSgl, UIEvaluate> {
public:
	static void Open();

	DESCRIBED(UIEvaluateSgl, WindowOpener)
};
