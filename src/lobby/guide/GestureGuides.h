#pragma once

#include "windows/UIWindowSgl.h"

#include <string_view>

class Animator;
class Label;

// Two windows that show how to fight with the fingers.

// Shows one of two animations: how to move and shoot, or how to use a skill. Two buttons change between them.
class UIGuide : public Component {
public:
	void SetDisplay(std::string_view strAnimationName);

	void OnLeftGuideBtnClick() { Turn(-1); }
	void OnRightGuideBtnClick() { Turn(1); }
	void OnClickEvent();

private:
	void Turn(int by);
	void GuideClickObjShow();

	// Filled in by the template.
	Ref<Label> mButtonOKLabel, mLeftLabel, mRightLabel, mTitleLabel;
	Ref<Object> mLeftObj, mRightLine, mRightLine1; // parts that belong to one of the two animations
	Ref<Object> mLeftBtn, mRightBtn, mCloseBtn;    // hidden in the tutorial's battle
	Ref<Object> mGuideClickObj;                    // shown only in the tutorial's battle, after 2 seconds
	Ref<Animator> mAnimator;

	int iPlayGuideIndex = 0;

	DESCRIBED(UIGuide, Component)
};

class UIGuideSgl : public UIWindowSgl<UIGuideSgl, UIGuide> {
public:
	static void Open(std::string_view strAnimationName);

	DESCRIBED(UIGuideSgl, WindowOpener)
};

// Explains the controls with labels only, without an animation.
class UISkillGuide : public Component {
public:
	void SetDisplay();
	void OnClickEvent();

private:
	Ref<Label> mButtonOKLabel, mLeftLabel, mRightLabel, mTitleLabel; // filled in by the template

	DESCRIBED(UISkillGuide, Component)
};

class UISkillGuideSgl : public UIWindowSgl<UISkillGuideSgl, UISkillGuide> {
public:
	static void Open();

	DESCRIBED(UISkillGuideSgl, WindowOpener)
};
