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

// How does the player like the game? Five stars lead to the page where others read that; fewer ask what is missing.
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
	Ref<Object> mComment, mOK, mStore; // what to say, its button, and the page of the shop
	Ref<Object> mCommentBtn;

	int mStarCnt = 0;        // the pressed one, from 0
	bool mIsComment = false; // it has been sent

	DESCRIBED(UIEvaluate, Component)
};

class UIEvaluateSgl : public UIWindowSgl<UIEvaluateSgl, UIEvaluate> {
public:
	static void Open();

	DESCRIBED(UIEvaluateSgl, WindowOpener)
};
