#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Label;
class PositionTween;
class ScaleTween;

// A counter of the battles. It counts up in steps, each with a small jump and a sound, and goes down at once.
class VornNumAnimationScript : public Component {
public:
	// Counts up to a number, if it is more than what shows. The first one may show at once, without a sound.
	void SetNum(int iNum, int sound, bool bMuteFirst, float delayTime);
	// The same after a second; a number on its way there already begins anew.
	void SetNumByAnimation(int iNum, int sound, bool bMuteFirst);
	// Seconds until the first step; whole numbers only, or fractions too.
	void PlayAnimation(double iStartNum, double iEndNum, float delayTime, int sound, bool bIntegerAnimation);
	void SetCurNum(int iCurNum);
	void SetNumNoAnimation(int iCurNum) { SetCurNum(iCurNum); }
	void CancelAnimation(); // stays at what shows

protected:
	void OnCreated() override;
	void OnDisabled() override;

private:
	bool ShowsFirst(int num, bool isMute);
	void Go(int num, int sound, float delay);
	void NumAnimation();
	void Jump();
	void Show(double num);
	void ShowExactly(double num);

	// Filled in by the template.
	Ref<PositionTween> mIconTweenPosition; // of a picture beside the number
	Ref<Label> mLabelVornNum;              // else the label beside this
	Ref<ScaleTween> mTweenScale;
	float mTime = 1; // seconds for the whole way

	int mSound = 0;
	bool mNumSet = false;
	double mCurNum = 0;
	double mEndNum = 0;
	float mNumIncStep = 0; // 0 while nothing moves
	bool mIsIntegerAnimation = true;
	Vec3 mFrom{0};

	DESCRIBED(VornNumAnimationScript, Component)
};
