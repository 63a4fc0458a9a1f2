#include "engine/Audio.h"

#include "engine/Log.h"
#include "engine/MusicStream.h"
#include "engine/Time.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <memory>
#include <utility>
#include <vector>

namespace {
constexpr int FirstChannels = 32;
constexpr int MostChannels = 256;
// A sound that is stopped fades out, since a wave that is cut off ends in a click.
constexpr int SoundFade = 40, MusicFade = 700; // milliseconds

// The system's sound card. It may go and come back while the game runs. Then the sounds that loop, such as the music,
// restart with the next sound that the game plays.
class SoundCard : public AudioOutput {
public:
	SoundCard()
	{
		if (!Open())
			LogWarning(std::string("the game is silent, for there is no sound card: ") + SDL_GetError());
	}
	~SoundCard() override
	{
		Close();
		Mix_FreeChunk(mSilence);
	}

	int Start(const AudioClip &clip, bool loops, float volume) override
	{
		if (!mIsOpen || mIsLost)
			TryAgain();
		const int channel = FreeChannel(loops);
		if (channel < 0)
			return 0;
		mChannels[channel] = {++mLastNumber, clip, loops, volume};
		if (mIsOpen && !Play(channel))
			mChannels[channel] = {};
		return mChannels[channel].sound;
	}

	void SetVolume(int sound, float volume) override
	{
		if (int channel = ChannelOf(sound); channel >= 0) {
			mChannels[channel].volume = volume;
			Mix_Volume(channel, Loudness(volume));
		}
	}

	void SetSide(int sound, float side) override
	{
		if (int channel = ChannelOf(sound); channel >= 0) {
			mChannels[channel].side = side;
			ShowSide(channel);
		}
	}

	void SetPaused(int sound, bool isPaused) override
	{
		if (int channel = ChannelOf(sound); channel >= 0) {
			mChannels[channel].isPaused = isPaused;
			isPaused ? Mix_Pause(channel) : Mix_Resume(channel);
		}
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

	void SetSilent(bool isSilent) override { mIsSilent = isSilent; }

private:
	struct Channel {
		int sound = 0;
		AudioClip clip; // kept as long as the sound may still be heard
		bool loops = false;
		float volume = 1;
		float side = 0;
		bool isPaused = false;
	};

	static int Watch(void *card, SDL_Event *event)
	{
		if (event->type == SDL_AUDIODEVICEREMOVED && !event->adevice.iscapture && event->adevice.which != 0)
			static_cast<SoundCard *>(card)->mIsLost = true; // 0 stands for a device that was not in use
		return 0;
	}

	// The library calls this with the mixed samples before they are heard. When the game falls silent or is heard
	// again, it fades over their length, as a sudden step would click.
	static void Finish(void *self, Uint8 *bytes, int size)
	{
		auto &card = *static_cast<SoundCard *>(self);
		const float before = std::exchange(card.mHeard, card.mIsSilent ? 0 : 1);
		if (before == 1 && card.mHeard == 1)
			return;
		auto *samples = reinterpret_cast<Sint16 *>(bytes);
		const int count = size / int(sizeof *samples);
		for (int i = 0; i < count; i++)
			samples[i] = Sint16(float(samples[i]) * std::lerp(before, card.mHeard, float(i) / float(count)));
	}

	bool Open()
	{
		mLastTry = Time::Real();
		if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
			return false;
		// Always the same format, since each sound is converted to it only once.
		if (Mix_OpenAudioDevice(MIX_DEFAULT_FREQUENCY, MIX_DEFAULT_FORMAT, 2, 1024, nullptr, 0) != 0) {
			SDL_QuitSubSystem(SDL_INIT_AUDIO);
			return false;
		}
		SDL_AddEventWatch(Watch, this);
		Mix_SetPostMix(Finish, this);
		if (!mSilence)
			mSilence = Mix_QuickLoad_RAW(mNothing, sizeof mNothing);
		mChannels.resize(Mix_AllocateChannels(std::max<int>(mChannels.size(), FirstChannels)));
		mIsLost = false;
		return mIsOpen = true;
	}

	void Close()
	{
		if (!std::exchange(mIsOpen, false))
			return;
		SDL_DelEventWatch(Watch, this);
		Mix_SetPostMix(nullptr, nullptr);
		Mix_HaltChannel(-1);
		Mix_CloseAudio();
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
	}

	void TryAgain()
	{
		constexpr double pause = 5; // seconds
		if (Time::Real() < mLastTry + pause)
			return;
		Close();
		if (!Open())
			return;
		for (std::size_t channel = 0; channel < mChannels.size(); channel++)
			if (mChannels[channel].sound && mChannels[channel].loops)
				Play(channel);
	}

	bool Play(int channel)
	{
		const Channel &wanted = mChannels[channel];
		const bool isMusic = wanted.clip.GetSound()->IsMusic();
		Mix_Chunk *chunk = isMusic ? mSilence : Samples(*wanted.clip.GetSound());
		Mix_Volume(channel, Loudness(wanted.volume));
		if (!chunk || (isMusic ? !StartMusic(channel, wanted.clip, wanted.loops)
							   : Mix_PlayChannel(channel, chunk, wanted.loops ? -1 : 0) < 0))
			return false;
		if (wanted.side != 0)
			ShowSide(channel);
		if (wanted.isPaused)
			Mix_Pause(channel);
		return true;
	}

	void ShowSide(int channel)
	{
		// The ear on the far side still hears a little.
		auto loudness = [](float away) { return Uint8(255 * (1 - 0.8f * std::clamp(away, 0.0f, 1.0f))); };
		const float side = mChannels[channel].side;
		Mix_SetPanning(channel, loudness(side), loudness(-side));
	}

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
			music.release(); // the channel deletes the music when it ends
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

	// Returns a free channel, or -1. A new sound never takes the place of another: when no channel is free, more are
	// made, up to MostChannels. Without a sound card only sounds that loop get a channel, as they can still be heard
	// when the card is back.
	int FreeChannel(bool loops)
	{
		if (!mIsOpen) {
			auto free = std::ranges::find_if(
				mChannels, [](const Channel &channel) { return !channel.sound || !channel.loops; });
			return loops && free != mChannels.end() ? free - mChannels.begin() : -1;
		}
		const int channel = Mix_GroupAvailable(-1);
		if (channel >= 0 || mChannels.size() >= MostChannels)
			return channel;
		mChannels.resize(Mix_AllocateChannels(mChannels.size() * 2));
		return Mix_GroupAvailable(-1);
	}

	int ChannelOf(int sound) const
	{
		auto place = std::ranges::find(mChannels, sound, &Channel::sound);
		return place == mChannels.end() ? -1 : place - mChannels.begin();
	}

	Uint8 mNothing[16384] = {};
	Mix_Chunk *mSilence = nullptr;
	std::vector<Channel> mChannels{FirstChannels};
	int mLastNumber = 0;
	bool mIsOpen = false;
	std::atomic<bool> mIsLost = false; // set by a thread of the library
	std::atomic<bool> mIsSilent = false;
	float mHeard = 1; // 1, or 0 while silent; only the library's thread uses it
	double mLastTry = 0;
};
}

namespace {
void HearNothing(const char *, int, const char *, int, const char *, ...) {}

// Keeps the system's sound library quiet. Without a sound card it writes a page of errors, in which our own line would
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
	return std::make_unique<SoundCard>();
}
