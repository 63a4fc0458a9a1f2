#include "engine/Audio.h"

#include "engine/Log.h"
#include "engine/MusicStream.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include <algorithm>
#include <memory>
#include <vector>

namespace {
constexpr int FirstChannels = 32;
constexpr int MostChannels = 256;
// Cut off at once, a wave ends in a click, and music as if somebody had stumbled over the plug.
constexpr int SoundFade = 40, MusicFade = 700; // milliseconds

class SoundCard : public AudioOutput {
public:
	SoundCard() : mSilence(Mix_QuickLoad_RAW(mNothing, sizeof mNothing)) { AddChannels(FirstChannels); }
	~SoundCard() override
	{
		Mix_HaltChannel(-1);
		Mix_FreeChunk(mSilence);
		Mix_CloseAudio();
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
	}

	int Start(const AudioClip &clip, bool loops, float volume) override
	{
		const bool isMusic = clip.GetSound()->IsMusic();
		Mix_Chunk *chunk = isMusic ? mSilence : Samples(*clip.GetSound());
		const int channel = FreeChannel();
		if (!chunk || channel < 0)
			return 0;
		Mix_Volume(channel, Loudness(volume));
		if (isMusic ? !StartMusic(channel, clip, loops) : Mix_PlayChannel(channel, chunk, loops ? -1 : 0) < 0)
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
		const int channel = ChannelOf(sound);
		if (channel < 0)
			return;
		const int fade = mChannels[channel].clip.GetSound()->IsMusic() ? MusicFade : SoundFade;
		mChannels[channel].sound = 0;
		if (Mix_Paused(channel) || Mix_FadeOutChannel(channel, fade) == 0)
			Mix_HaltChannel(channel);
	}

	void SetSilent(bool isSilent) override { Mix_MasterVolume(isSilent ? 0 : MIX_MAX_VOLUME); }

private:
	struct Channel {
		int sound = 0;
		AudioClip clip; // kept as long as it may still be heard
	};

	// Plays silence, and writes the music over it as it is needed.
	bool StartMusic(int channel, const AudioClip &clip, bool loops)
	{
		int rate = 0, channels = 0;
		SDL_AudioFormat format = 0;
		Mix_QuerySpec(&rate, &format, &channels);
		auto music = std::make_unique<MusicStream>(clip.GetSound()->file, loops, format, channels, rate);
		if (Mix_PlayChannelTimed(channel, mSilence, -1, loops ? -1 : int(clip.Seconds() * 1000)) < 0)
			return false;
		auto read = [](int, void *samples, int size, void *stream) {
			static_cast<MusicStream *>(stream)->Read(samples, size);
		};
		auto end = [](int, void *stream) { delete static_cast<MusicStream *>(stream); };
		if (Mix_RegisterEffect(channel, read, end, music.get()) != 0)
			music.release(); // the channel's until it ends
		return true;
	}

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

	Uint8 mNothing[16384] = {};
	Mix_Chunk *mSilence = nullptr;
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
