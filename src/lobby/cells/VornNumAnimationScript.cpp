#include "lobby/cells/VornNumAnimationScript.h"

#include "config/QVAudioSgl.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"

#include <algorithm>
#include <utility>

DESCRIBE(VornNumAnimationScript, mIconTweenPosition, mLabelVornNum, mTweenScale, mTime)

namespace {
constexpr float StepTime = 0.1f;

template <class Kind>
void PlayShortly(Kind &tween, Vec3 from, Vec3 to)
{
	tween.from = from;
	tween.to = to;
	tween.duration = 0.2f;
	tween.Restart();
}
}

void VornNumAnimationScript::OnCreated()
{
	if (!mLabelVornNum)
		mLabelVornNum = GetObject().Get<Label>();
	if (!mTweenScale)
		mTweenScale = mLabelVornNum->GetObject().GetOrAdd<ScaleTween>();
	if (mIconTweenPosition)
		mFrom = mIconTweenPosition->GetObject().LocalPosition();
}

void VornNumAnimationScript::SetNum(int iNum, int sound, bool bMuteFirst, float delayTime)
{
	const bool isUnderWay = iNum > 0 && iNum == mEndNum;
	if (!ShowsFirst(iNum, bMuteFirst) && !isUnderWay)
		Go(iNum, sound, delayTime);
}

void VornNumAnimationScript::SetNumByAnimation(int iNum, int sound, bool bMuteFirst)
{
	if (!ShowsFirst(iNum, bMuteFirst))
		Go(iNum, sound, 1);
}

bool VornNumAnimationScript::ShowsFirst(int num, bool isMute)
{
	if (std::exchange(mNumSet, true) || !isMute)
		return false;
	SetCurNum(num);
	return true;
}

void VornNumAnimationScript::Go(int num, int sound, float delay)
{
	if (num > mCurNum)
		PlayAnimation(mCurNum, num, delay, sound, true);
	else
		SetCurNum(num);
}

void VornNumAnimationScript::PlayAnimation(
	double iStartNum, double iEndNum, float delayTime, int sound, bool bIntegerAnimation)
{
	CancelAnimation();
	mIsIntegerAnimation = bIntegerAnimation;
	Show(iStartNum);
	mEndNum = iEndNum;
	mSound = sound;
	mNumIncStep = float((iEndNum - iStartNum) * StepTime / mTime);
	CallEvery<&VornNumAnimationScript::NumAnimation>(delayTime, StepTime);
}

void VornNumAnimationScript::SetCurNum(int iCurNum)
{
	CancelAnimation();
	ShowExactly(iCurNum);
}

void VornNumAnimationScript::CancelAnimation()
{
	CancelCalls<&VornNumAnimationScript::NumAnimation>();
	mNumIncStep = 0;
	mEndNum = 0;
}

void VornNumAnimationScript::NumAnimation()
{
	const bool isUnderWay = mNumIncStep > 0 ? mCurNum < mEndNum : mNumIncStep < 0 && mCurNum > mEndNum;
	if (isUnderWay) {
		const double next = mCurNum + mNumIncStep;
		Show(std::max(mNumIncStep > 0 ? std::min(next, mEndNum) : std::max(next, mEndNum), 0.0));
		return Jump();
	}
	ShowExactly(mEndNum);
	CancelAnimation();
	PlayShortly(*mTweenScale, Vec3(1), Vec3(1));
}

void VornNumAnimationScript::Jump()
{
	PlayShortly(*mTweenScale, Vec3(1), Vec3(1.2f));
	if (mIconTweenPosition)
		PlayShortly(*mIconTweenPosition, mFrom, mFrom + Vec3(0, 10, 0));
	QVAudioSgl::GetInstance().PlayUISoundEffect(mSound);
}

void VornNumAnimationScript::Show(double num)
{
	mCurNum = num;
	mLabelVornNum->SetText(mIsIntegerAnimation ? ToText(int(num)) : ToText(num, "0.##"));
}

void VornNumAnimationScript::ShowExactly(double num)
{
	mCurNum = num;
	mLabelVornNum->SetText(ToText(num));
}

// When the counter shows again, it shows the final number.
void VornNumAnimationScript::OnDisabled()
{
	if (mNumIncStep != 0 && mLabelVornNum)
		ShowExactly(mEndNum);
	CancelAnimation();
}
