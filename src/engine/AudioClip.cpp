#include "engine/AudioClip.h"

#include "engine/Log.h"

#include <SDL_audio.h>

#include <cstdint>

namespace {
AudioClip::Source clipSource;
constexpr std::string_view OggMark = "OggS";

// Returns the length of a WAV file, or 0 for any other data.
float SecondsOfWav(std::string_view bytes)
{
	SDL_AudioSpec spec;
	Uint8 *samples = nullptr;
	Uint32 size = 0;
	if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), bytes.size()), 1, &spec, &samples, &size))
		return 0;
	SDL_FreeWAV(samples);
	return size / (float(spec.freq) * spec.channels * SDL_AUDIO_BITSIZE(spec.format) / 8);
}

std::uint64_t LittleEndian(std::string_view bytes, std::size_t place, int size)
{
	std::uint64_t number = 0;
	for (int i = size - 1; i >= 0; i--)
		number = number << 8 | std::uint8_t(bytes[place + i]);
	return number;
}

// The first page of an Ogg file holds the sample rate, and the last one the number of samples.
float SecondsOfOgg(std::string_view bytes)
{
	constexpr std::size_t ratePlace = 40, countPlace = 6, pageHead = 27;
	const std::size_t last = bytes.rfind(OggMark);
	if (bytes.size() < ratePlace + 4 || last + pageHead > bytes.size())
		return 0;
	const std::uint64_t rate = LittleEndian(bytes, ratePlace, 4);
	return rate > 0 ? float(double(LittleEndian(bytes, last + countPlace, 8)) / double(rate)) : 0;
}
}

AudioClip AudioClip::FromFile(const std::string &name, std::string bytes)
{
	const float seconds = bytes.starts_with(OggMark) ? SecondsOfOgg(bytes) : SecondsOfWav(bytes);
	if (seconds <= 0) {
		LogError("the sound \"" + name + "\" is no WAV or Ogg file");
		return {};
	}

	AudioClip clip;
	clip.mSound = std::make_shared<Sound>();
	clip.mSound->name = name;
	clip.mSound->seconds = seconds;
	clip.mSound->file = std::move(bytes);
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
	clipSource = std::move(newSource);
}

AudioClip AudioClip::Find(std::string_view name)
{
	return clipSource ? clipSource(name) : AudioClip();
}

void FieldText<AudioClip>::Read(AudioClip &field, std::string_view text, FieldReader &)
{
	const std::string name = Unquote(text);
	field = AudioClip::Find(name);
	if (!field && !name.empty() && name != "none")
		throw FieldError("there is no sound \"" + name + "\"");
}
