#include "lobby/guide/UIFingerAnimation.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Sprite.h"

DESCRIBE(UIFingerAnimation, mTargetObj, mStartObj, OnTestClick)

namespace {
constexpr Vec3 Above{0, -30, 0}; // where the hand waits

// Plays a tween of this type on a part, and calls `next` at its end. A part without such a tween does not move, and
// `next` is never called.
template <class Kind, class T>
void Play(const Ref<Object> &part, T from, T to, Handler<> next = {})
{
	const Ref<Kind> tween = part ? part->Get<Kind>() : nullptr;
	if (!tween)
		return;
	tween->ClearFinishHandlers();
	tween->from = from;
	tween->to = to;
	if (next)
		tween->SetFinishHandler(next);
	tween->Restart();
}

template <class Kind>
void Stop(const Ref<Object> &part)
{
	if (const Ref<Kind> tween = part ? part->Get<Kind>() : nullptr)
		tween->SetEnabled(false);
}

void ShowHand(const Ref<Object> &finger, std::string_view picture)
{
	if (const Ref<Sprite> sprite = finger ? finger->Get<Sprite>() : nullptr)
		sprite->SetSprite(picture);
}
}

void UIFingerAnimation::OnStart()
{
	if (const Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("FingerPoint");
	mFingerObj = GetObject().FindInTree("Finger");
	mBorderObj = GetObject().FindInTree("Border");
	mShadowObj = GetObject().FindInTree("Shadow");
	for (const Ref<Object> &part : {mFingerObj, mBorderObj, mShadowObj})
		if (const Ref<Widget> widget = part ? part->Get<Widget>() : nullptr)
			widget->SetAlpha(0);
	MoveCardToTarget();
}

void UIFingerAnimation::SetStartAndTarget(Ref<Object> start, Ref<Object> target)
{
	mStartObj = start;
	mTargetObj = target;
	MoveCardToTarget();
}

void UIFingerAnimation::MoveCardToTarget()
{
	if (!mStartObj || !mTargetObj)
		return;
	// The animation may restart before it has ended.
	Stop<PositionTween>(Ref<Object>(GetObject()));
	Stop<ScaleTween>(mBorderObj);
	Stop<AlphaTween>(mBorderObj);
	GetObject().SetPosition(mStartObj->Position());
	Play<AlphaTween>(mFingerObj, 0.f, 1.f);
	Play<PositionTween>(mFingerObj, Above, Vec3(0), Bind<&UIFingerAnimation::MoveCardToTarget2>(this));
}

void UIFingerAnimation::MoveCardToTarget2()
{
	ShowHand(mFingerObj, "gestures_hand2");
	if (mBorderObj)
		mBorderObj->Parent()->SetLocalScale(Vec3(1));
	Play<ScaleTween>(mBorderObj, Vec3(1), Vec3(1.1f, 1.1f, 1), Bind<&UIFingerAnimation::MoveCardToTarget3>(this));
	Play<AlphaTween>(mBorderObj, 0.f, 1.f);
	Play<AlphaTween>(mShadowObj, 0.f, 1.f);
}

void UIFingerAnimation::MoveCardToTarget3()
{
	if (!mTargetObj)
		return;
	if (mBorderObj)
		Play<ScaleTween>(mBorderObj->Parent(), Vec3(1), Vec3(0.5f));
	Play<PositionTween>(Ref<Object>(GetObject()), GetObject().LocalPosition(), mTargetObj->LocalPosition(),
		Bind<&UIFingerAnimation::MoveCardToTarget4>(this));
}

void UIFingerAnimation::MoveCardToTarget4()
{
	ShowHand(mFingerObj, "gestures_hand");
	Play<AlphaTween>(mFingerObj, 1.f, 0.f);
	Play<PositionTween>(mFingerObj, Vec3(0), Above);
	Play<AlphaTween>(mBorderObj, 1.f, 0.f, Bind<&UIFingerAnimation::MoveCardToTarget>(this));
	Play<AlphaTween>(mShadowObj, 1.f, 0.f);
	Play<ScaleTween>(mBorderObj, Vec3(1), Vec3(1.1f, 1.1f, 1));
}
