#include "engine/Audio.h"

#include "engine/Time.h"

#include <utility>
#include <vector>

namespace {
std::unique_ptr<AudioOutput> output;
std::vector<Voice> singles;
}

void Audio::Open(std::unique_ptr<AudioOutput> newOutput)
{
	Close();
	output = std::move(newOutput);
}

void Audio::Close()
{
	singles.clear();
	output.reset();
}

void Audio::SetSilent(bool isSilent)
{
	if (output)
		output->SetSilent(isSilent);
}

void Audio::PlayOnce(const AudioClip &clip, float volume)
{
	std::erase_if(singles, [](const Voice &voice) { return voice.IsOver(); });
	if (clip)
		singles.emplace_back(clip, false, volume);
}

Voice::Voice(const AudioClip &clip, bool loops, float volume) : mClip(clip), mLoops(loops), mBegin(Time::Real())
{
	if (clip && output)
		mNumber = output->Start(clip, loops, volume);
}

Voice::Voice(Voice &&other) noexcept
{
	*this = std::move(other);
}

Voice &Voice::operator=(Voice &&other) noexcept
{
	std::swap(mClip, other.mClip);
	std::swap(mNumber, other.mNumber);
	std::swap(mLoops, other.mLoops);
	std::swap(mIsPaused, other.mIsPaused);
	std::swap(mBegin, other.mBegin);
	std::swap(mPausedAt, other.mPausedAt);
	return *this;
}

Voice::~Voice()
{
	// The sound card lags a little behind the clock. A sound that is over by the clock is left to finish there.
	if (mNumber && output && !IsOver())
		output->Stop(mNumber);
}

bool Voice::IsOver() const
{
	const double now = mIsPaused ? mPausedAt : Time::Real();
	return !mClip || (!mLoops && now - mBegin >= mClip.Seconds());
}

void Voice::SetPaused(bool isPaused)
{
	if (isPaused == mIsPaused || IsOver())
		return;
	mIsPaused = isPaused;
	if (isPaused)
		mPausedAt = Time::Real();
	else
		mBegin += Time::Real() - mPausedAt;
	if (mNumber && output)
		output->SetPaused(mNumber, isPaused);
}

void Voice::SetVolume(float volume)
{
	if (mNumber && output)
		output->SetVolume(mNumber, volume);
}

void Voice::SetSide(float side)
{
	if (mNumber && output)
		output->SetSide(mNumber, side);
}
