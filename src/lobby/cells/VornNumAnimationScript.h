#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Label;
class PositionTween;
class ScaleTween;

// A counter of the battles. It counts up in steps, each with a small jump and a sound, and goes down at once.
class VornNumAnimationScript : public Component {
public:
	// Counts up to a number, after `delayTime` seconds. A lower number than the last is shown at once; so is the first
	// number if `bMuteFirst` is set.
	void SetNum(int iNum, int sound, bool bMuteFirst, float delayTime);
	// Like SetNum with a delay of one second, except that a count to the same number restarts.
	void SetNumByAnimation(int iNum, int sound, bool bMuteFirst);
	// `delayTime`: seconds until the first step. `bIntegerAnimation`: only whole numbers show on the way.
	void PlayAnimation(double iStartNum, double iEndNum, float delayTime, int sound, bool bIntegerAnimation);
	void SetCurNum(int iCurNum);
	void SetNumNoAnimation(int iCurNum) { SetCurNum(iCurNum); }
	void CancelAnimation(); // the number that shows stays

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
	Ref<PositionTween> mIconTweenPosition; // moves a picture beside the number
	Ref<Label> mLabelVornNum;              // by default the label on the same object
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
