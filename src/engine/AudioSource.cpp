#include "engine/AudioSource.h"

#include "engine/World.h"

#include <algorithm>

DESCRIBE(AudioSource, clip, loops, playsOnCreation, volume, spatialBlend, leastDistance, greatestDistance, Play, Stop)
DESCRIBE(AudioListener)

void AudioSource::Play()
{
	mHearing = Hear();
	mVoice.reset();
	mVoice.emplace(clip, loops, mHearing.volume);
	mVoice->SetSide(mHearing.side);
}

void AudioSource::PlayOnce(const AudioClip &once)
{
	std::erase_if(mOnce, [](const Voice &voice) { return voice.IsOver(); });
	const Hearing hearing = Hear();
	mOnce.emplace_back(once, false, hearing.volume);
	mOnce.back().SetSide(hearing.side);
}

void AudioSource::Stop()
{
	mVoice.reset();
	mOnce.clear();
}

void AudioSource::SetPaused(bool isPaused)
{
	if (mVoice)
		mVoice->SetPaused(isPaused);
	for (Voice &voice : mOnce)
		voice.SetPaused(isPaused);
}

bool AudioSource::IsPlaying() const
{
	return (mVoice && mVoice->IsPlaying()) || std::ranges::any_of(mOnce, &Voice::IsPlaying);
}

void AudioSource::OnCreated()
{
	if (playsOnCreation)
		Play();
}

void AudioSource::OnLate()
{
	const Hearing hearing = Hear();
	if (hearing == mHearing)
		return;
	mHearing = hearing;
	auto change = [&hearing](Voice &voice) {
		voice.SetVolume(hearing.volume);
		voice.SetSide(hearing.side);
	};
	if (mVoice)
		change(*mVoice);
	std::ranges::for_each(mOnce, change);
}

AudioSource::Hearing AudioSource::Hear() const
{
	const Ref<AudioListener> listener = spatialBlend > 0 ? FindAny<AudioListener>() : nullptr;
	if (!listener)
		return {volume, 0};
	const Vec3 way = GetObject().Position() - listener->GetObject().Position();
	const float distance = glm::length(way);
	const float range = std::max(greatestDistance - leastDistance, 0.001f);
	const float near = std::clamp((greatestDistance - distance) / range, 0.0f, 1.0f);
	// Within leastDistance, the nearer a sound is, the more it comes from the middle.
	const float side = glm::dot(way, listener->GetObject().Right()) / std::max({distance, leastDistance, 0.001f});
	return {volume * glm::mix(1.0f, near, spatialBlend), side * spatialBlend};
}
