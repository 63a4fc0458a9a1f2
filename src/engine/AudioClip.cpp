#include "engine/AudioClip.h"

#include "engine/Log.h"

#include <SDL_audio.h>
#include <SDL_error.h>

namespace {
AudioClip::Source source;
}

AudioClip AudioClip::FromWav(const std::string &name, std::string bytes)
{
	SDL_AudioSpec spec;
	Uint8 *samples = nullptr;
	Uint32 size = 0;
	if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), bytes.size()), 1, &spec, &samples, &size)) {
		LogError("the sound \"" + name + "\" is no WAV file: " + SDL_GetError());
		return {};
	}
	SDL_FreeWAV(samples);
	const float bytesPerSecond = float(spec.freq) * spec.channels * SDL_AUDIO_BITSIZE(spec.format) / 8;

	AudioClip clip;
	clip.mSound = std::make_shared<Sound>();
	clip.mSound->name = name;
	clip.mSound->seconds = size / bytesPerSecond;
	clip.mSound->wav = std::move(bytes);
	return clip;
}

const std::string &AudioClip::Name() const
{
	static const std::string none;
	return mSound ? mSound->name : none;
}

float AudioClip::Seconds() const
{
	return mSound ? mSound->seconds : 0;
}

void AudioClip::SetSource(Source newSource)
{
	source = std::move(newSource);
}

AudioClip AudioClip::Find(std::string_view name)
{
	return source ? source(name) : AudioClip();
}

void FieldText<AudioClip>::Read(AudioClip &field, std::string_view text, FieldReader &)
{
	const std::string name = Unquote(text);
	field = AudioClip::Find(name);
	if (!field && !name.empty() && name != "none")
		throw FieldError("there is no sound \"" + name + "\"");
}
