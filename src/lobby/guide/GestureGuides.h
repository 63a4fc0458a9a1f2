#pragma once

#include "windows/UIWindowSgl.h"

#include <string_view>

class Animator;
class Label;

// Two windows that show how to fight with the fingers.

// Two movements to look at, one after the other: to move and shoot, and to use a skill.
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
	Ref<Object> mLeftObj, mRightLine, mRightLine1; // what belongs to one of the two movements
	Ref<Object> mLeftBtn, mRightBtn, mCloseBtn;    // not in the battle of the tutorial
	Ref<Object> mGuideClickObj;                    // only there, after a while
	Ref<Animator> mAnimator;

	int iPlayGuideIndex = 0;

	DESCRIBED(UIGuide, Component)
};

class UIGuideSgl : public UIWindowSgl<UIGuideSgl, UIGuide> {
public:
	static void Open(std::string_view strAnimationName);

	DESCRIBED(UIGuideSgl, WindowOpener)
};

// The same for the skills, without a movement.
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
