#include "engine/motion/Animator.h"

#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Time.h"

DESCRIBE(Animator, clips, speed)

void Animator::Play(std::string_view state, float part)
{
	if (std::shared_ptr<const AnimationClip> clip = clips.Find(state))
		Start(std::move(clip), part);
	else
		LogError(GetObject().Name() + " has no animation " + std::string(state));
}

std::string_view Animator::State() const
{
	return mPlayer.Clip() ? std::string_view(mPlayer.Clip()->name) : std::string_view();
}

void Animator::Start(std::shared_ptr<const AnimationClip> state, float part)
{
	mRun++;
	mIsOver = false;
	mPlayedUpTo = Time::Game();
	// A state that begins at its start still calls the events there; one that begins at its end does not.
	const float time = part * state->length;
	mCalledUpTo = part <= 0 ? -1 : part >= 1 ? AnimationClip::AtEnd : time;
	mPlayer.Start(GetObject(), std::move(state), time);
}

void Animator::StartFirst()
{
	if (!clips.All().empty())
		Start(clips.All().front(), 0);
}

void Animator::OnCreated()
{
	if (IsEnabled())
		StartFirst();
}

void Animator::OnEnabled()
{
	mPlayedUpTo = Time::Game();
	if (!mPlayer.Clip())
		StartFirst();
}

void Animator::OnDisabled()
{
	mRun++;
	const bool isHidden = !GetObject().IsActiveInHierarchy();
	if (isHidden)
		StartFirst();
}

void Animator::OnAnimate()
{
	// A window that is about to be destroyed calls no more events: they could close the one that has taken its place.
	if (mIsOver || !mPlayer.Clip() || GetObject().IsMarked())
		return;
	const float seconds = float(Time::Game() - mPlayedUpTo) * speed;
	mPlayedUpTo = Time::Game();
	const int run = mRun;
	const bool isLooping = mPlayer.Clip()->isLooping;
	const bool isAtEnd = mPlayer.Advance(seconds, isLooping);
	if (run != mRun)
		return;
	mIsOver = isAtEnd && !isLooping;
	CallEvents(isAtEnd ? AnimationClip::AtEnd : mPlayer.Time());
	if (isAtEnd && isLooping && run == mRun) {
		mCalledUpTo = -1;
		CallEvents(mPlayer.Time());
	}
}

void Animator::CallEvents(float upTo)
{
	const float after = mCalledUpTo;
	mCalledUpTo = upTo;
	const std::shared_ptr<const AnimationClip> state = mPlayer.Clip();
	const int run = mRun;
	for (const AnimationClip::Event &event : state->events) {
		if (event.time > after && event.time <= upTo)
			Call(event.operation);
		if (run != mRun)
			return;
	}
}

void Animator::Call(const std::string &operation)
{
	for (Ref<Object> object = GetObject(); object; object = object->Parent()) {
		for (const auto &component : object->Components())
			if (component->GetDescription().FindOperation(operation)) {
				// The next events are called even when this one fails, or a window might never close.
				Guard(component.get(), "an animation event", [&] { CallByName(*component, operation); });
				return;
			}
	}
	LogError(GetObject().Name() + " has nobody to call " + operation + " of its animation " + std::string(State()));
}
