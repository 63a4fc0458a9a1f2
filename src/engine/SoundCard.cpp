#include "engine/Audio.h"

#include "engine/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include <algorithm>
#include <vector>

namespace {
constexpr int FirstChannels = 32;
constexpr int MostChannels = 256;

class SoundCard : public AudioOutput {
public:
	SoundCard() { AddChannels(FirstChannels); }
	~SoundCard() override
	{
		Mix_CloseAudio();
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
	}

	int Start(const AudioClip &clip, bool loops, float volume) override
	{
		Mix_Chunk *chunk = Samples(*clip.GetSound());
		const int channel = FreeChannel();
		if (!chunk || channel < 0)
			return 0;
		Mix_Volume(channel, Loudness(volume));
		if (Mix_PlayChannel(channel, chunk, loops ? -1 : 0) < 0)
			return 0;
		mChannels[channel] = {++mLastNumber, clip};
		return mLastNumber;
	}

	void SetVolume(int sound, float volume) override
	{
		if (int channel = ChannelOf(sound); channel >= 0)
			Mix_Volume(channel, Loudness(volume));
	}

	void SetSide(int sound, float side) override
	{
		// The far ear still hears a little.
		auto loudness = [](float away) { return Uint8(255 * (1 - 0.8f * std::clamp(away, 0.0f, 1.0f))); };
		if (int channel = ChannelOf(sound); channel >= 0)
			Mix_SetPanning(channel, loudness(side), loudness(-side));
	}

	void SetPaused(int sound, bool isPaused) override
	{
		if (int channel = ChannelOf(sound); channel >= 0)
			isPaused ? Mix_Pause(channel) : Mix_Resume(channel);
	}

	void Stop(int sound) override
	{
		if (int channel = ChannelOf(sound); channel >= 0)
			Mix_HaltChannel(channel);
	}

	void SetSilent(bool isSilent) override { Mix_MasterVolume(isSilent ? 0 : MIX_MAX_VOLUME); }

private:
	struct Channel {
		int sound = 0;
		AudioClip clip; // kept as long as it may still be heard
	};

	static int Loudness(float volume) { return std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME; }

	static Mix_Chunk *Samples(AudioClip::Sound &sound)
	{
		if (!sound.file.empty()) {
			Mix_Chunk *chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(sound.file.data(), sound.file.size()), 1);
			if (!chunk)
				LogError("the sound \"" + sound.name + "\" cannot be played: " + Mix_GetError());
			sound.samples =
				std::shared_ptr<void>(chunk, [](void *chunk) { Mix_FreeChunk(static_cast<Mix_Chunk *>(chunk)); });
			sound.file = {};
		}
		return static_cast<Mix_Chunk *>(sound.samples.get());
	}

	void AddChannels(int count) { mChannels.resize(Mix_AllocateChannels(mChannels.size() + count)); }

	// A new sound never takes the place of another, as long as there is any sense in hearing more.
	int FreeChannel()
	{
		const int channel = Mix_GroupAvailable(-1);
		if (channel >= 0 || mChannels.size() >= MostChannels)
			return channel;
		AddChannels(mChannels.size());
		return Mix_GroupAvailable(-1);
	}

	int ChannelOf(int sound) const
	{
		auto place = std::ranges::find(mChannels, sound, &Channel::sound);
		return place == mChannels.end() ? -1 : place - mChannels.begin();
	}

	std::vector<Channel> mChannels;
	int mLastNumber = 0;
};
}

namespace {
void HearNothing(const char *, int, const char *, int, const char *, ...) {}

// Where no sound card is, the system's sound library writes a page about it, in which the one line that says so would
// be lost.
void SilenceSoundLibrary()
{
	void *library = dlopen("libasound.so.2", RTLD_LAZY);
	auto *set = library ? reinterpret_cast<int (*)(decltype(&HearNothing))>(dlsym(library, "snd_lib_error_set_handler"))
						: nullptr;
	if (set)
		set(&HearNothing);
}
}

std::unique_ptr<AudioOutput> OpenSoundCard()
{
	SilenceSoundLibrary();
	if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
		if (Mix_OpenAudio(MIX_DEFAULT_FREQUENCY, MIX_DEFAULT_FORMAT, 2, 1024) == 0)
			return std::make_unique<SoundCard>();
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
	}
	LogWarning(std::string("the game is silent, for there is no sound card: ") + SDL_GetError());
	return nullptr;
}
