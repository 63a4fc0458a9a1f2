#pragma once

#include "windows/UIWindowSgl.h"

class Animator;
class Label;

// Shows how the ranks of teams come about, with an animation of two teams. Its clip calls the steps, OnStep1CallBack
// and so on.
class UITeamGuideScript : public Component {
public:
	void SetDisplay();

	void OnStep1CallBack() { DoStep(1); }
	void OnStep2CallBack() { DoStep(3); }
	void OnStep3CallBack();
	void OnStep4CallBack() { DoStep(4); }
	void OnStep5CallBack() { DoStep(5); }
	void OnSetLabel();
	void OnStepFinishCallBack() { OnFinishAnimationClick(); }
	void OnFinishAnimationClick();
	void OnCloseEvent();

private:
	void DoStep(int iStep);
	void SetScore();

	// Filled in by the template.
	Ref<Label> mLabelLeftScore, mLabelRightScore, mLabelOnClick, mLabelDetail;
	Ref<Object> mScoreObj, mSpriteDesObj;
	Ref<Animator> mAnimator;
	Ref<Label> mLabeltext1;
	bool mGuideClick = false; // whether a touch anywhere closes the window

	float fTime = 0.085f; // seconds from one point of the score to the next
	int mGuideStep = 0;

	DESCRIBED(UITeamGuideScript, Component)
};

// Sits on the object of the animator, where the clip calls the steps, and passes these calls on to the window.
class UITeamGuideAnimation : public Component {
public:
	void OnStep1CallBack() { mTeamGuide->OnStep1CallBack(); }
	void OnStep2CallBack() { mTeamGuide->OnStep2CallBack(); }
	void OnStep3CallBack() { mTeamGuide->OnStep3CallBack(); }
	void OnStep4CallBack() { mTeamGuide->OnStep4CallBack(); }
	void OnStep5CallBack() { mTeamGuide->OnStep5CallBack(); }
	void OnSetLabel() { mTeamGuide->OnSetLabel(); }
	void OnStepFinishCallBack() { mTeamGuide->OnStepFinishCallBack(); }

private:
	Ref<UITeamGuideScript> mTeamGuide; // filled in by the template

	DESCRIBED(UITeamGuideAnimation, Component)
};

class UITeamGuideSgl : public UIWindowSgl<UITeamGuideSgl, UITeamGuideScript> {
public:
	static void Open();

	DESCRIBED(UITeamGuideSgl, WindowOpener)
};
