#include "engine/AudioSource.h"

#include "engine/World.h"

#include <algorithm>

DESCRIBE(AudioSource, clip, loops, playsOnCreation, volume, spatialBlend, leastDistance, greatestDistance, Play, Stop)
DESCRIBE(AudioListener)

void AudioSource::Play()
{
	mLoudness = Loudness();
	mVoice.reset();
	mVoice.emplace(clip, loops, mLoudness);
}

void AudioSource::PlayOnce(const AudioClip &once)
{
	std::erase_if(mOnce, [](const Voice &voice) { return voice.IsOver(); });
	mOnce.emplace_back(once, false, Loudness());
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
	const float loudness = Loudness();
	if (loudness == mLoudness)
		return;
	mLoudness = loudness;
	if (mVoice)
		mVoice->SetVolume(loudness);
	for (Voice &voice : mOnce)
		voice.SetVolume(loudness);
}

float AudioSource::Loudness() const
{
	if (spatialBlend <= 0)
		return volume;
	Ref<AudioListener> listener = FindAny<AudioListener>();
	if (!listener)
		return volume;
	const float distance = glm::distance(listener->GetObject().Position(), GetObject().Position());
	const float range = std::max(greatestDistance - leastDistance, 0.001f);
	const float near = std::clamp((greatestDistance - distance) / range, 0.0f, 1.0f);
	return volume * glm::mix(1.0f, near, spatialBlend);
}
