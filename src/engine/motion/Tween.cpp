#include "engine/motion/Tween.h"

#include "engine/Guard.h"
#include "engine/Time.h"

#include <cmath>
#include <numbers>

DESCRIBE(Tween, duration, delay, style, method, curve, finished, PlayForward, PlayReverse, ResetToStart, Restart)

namespace {
float Ease(TweenMethod method, float way)
{
	constexpr float half = std::numbers::pi_v<float> / 2;
	switch (method) {
	case TweenMethod::EaseIn:
		return 1 - std::cos(way * half);
	case TweenMethod::EaseOut:
		return std::sin(way * half);
	case TweenMethod::EaseInOut:
		return (1 - std::cos(way * 2 * half)) / 2;
	default:
		return way;
	}
}
}

void Tween::Play(bool isForward)
{
	mIsForward = isForward;
	mIsWaiting = true;
	mPlayedUpTo = Time::Real();
	SetEnabled(true);
	if (delay <= 0) {
		Advance(0);
		Write(false);
	}
}

void Tween::ResetToStart()
{
	mWay = 0;
	mIsForward = true;
	mIsWaiting = true;
	mPlayedUpTo = IsRunning() ? Time::Real() : -1;
	Write(false);
}

void Tween::Restart()
{
	ResetToStart();
	PlayForward();
}

void Tween::RunWhile(bool isWanted)
{
	SetEnabled(isWanted);
	if (!isWanted)
		ResetToStart();
}

void Tween::SetFinishHandler(Handler<> handler)
{
	ClearFinishHandlers();
	AddFinishHandler(std::move(handler));
}

void Tween::ClearFinishHandlers()
{
	finished.clear();
	mHandlers.Clear();
}

void Tween::OnEnabled()
{
	if (!mIsWaiting || mPlayedUpTo < 0)
		mPlayedUpTo = Time::Real();
}

void Tween::OnDisabled()
{
	const bool isOwnWish = !IsEnabled();
	if (mIsWaiting && isOwnWish)
		mPlayedUpTo = -1;
}

void Tween::OnAnimate()
{
	const float seconds = Time::Real() - mPlayedUpTo - (mIsWaiting ? delay : 0);
	if (seconds < -TimeTolerance)
		return;
	mIsWaiting = false;
	mPlayedUpTo = Time::Real();
	Advance(std::max(seconds, 0.0f));
	const bool isAtEnd = mIsForward ? mWay >= 1 : mWay <= 0;
	if (style == TweenStyle::Once && isAtEnd)
		Finish();
	else
		Write(false);
}

void Tween::Advance(float seconds)
{
	if (duration <= 0) {
		mWay = mIsForward;
		return;
	}
	mWay += (mIsForward ? seconds : -seconds) / duration;
	if (style == TweenStyle::Once) {
		if (mIsForward ? mWay > 1 - TimeTolerance : mWay < TimeTolerance)
			mWay = mIsForward;
	} else if (style == TweenStyle::Loop) {
		mWay -= std::floor(mWay);
	} else if (mWay < 0 || mWay > 1) {
		// Counted from the start, 1 is the end, and 2 is the start again.
		const float whole = mIsForward ? mWay : 2 - mWay;
		const float rest = whole - 2 * std::floor(whole / 2);
		mIsForward = rest <= 1;
		mWay = mIsForward ? rest : 2 - rest;
	}
}

void Tween::Write(bool isFinished)
{
	const float factor = Ease(method, mWay);
	OnUpdate(curve.Empty() ? factor : curve.At(factor), isFinished);
}

void Tween::Finish()
{
	Write(true);
	SetEnabled(false);
	// A handler may change both lists.
	const std::vector<Binding> bound = finished;
	for (const Binding &binding : bound)
		Guard(this, "the end of a tween", [&] { binding.Call(); });
	mHandlers.Raise();
}
