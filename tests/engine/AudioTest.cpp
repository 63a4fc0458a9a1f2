#include "engine/AudioSource.h"

#include "engine/Log.h"
#include "engine/World.h"
#include "support/Patience.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
std::string Number(int value, int bytes)
{
	std::string text;
	for (int i = 0; i < bytes; i++)
		text += char(value >> (8 * i));
	return text;
}

AudioClip Clip(const std::string &name, float seconds)
{
	const int rate = 8000, size = int(seconds * rate) * 2;
	return AudioClip::FromFile(name, "RIFF" + Number(36 + size, 4) + "WAVEfmt " + Number(16, 4) + Number(1, 2) +
										 Number(1, 2) + Number(rate, 4) + Number(rate * 2, 4) + Number(2, 2) +
										 Number(16, 2) + "data" + Number(size, 4) + std::string(size, '\x10'));
}

// A fake sound card: records the sounds that were started and not stopped, with their volume.
struct Ears : AudioOutput {
	std::map<std::string, float> &heard;
	std::vector<std::string> names{""};
	static inline float side; // of the sound that moved last

	explicit Ears(std::map<std::string, float> &heard) : heard(heard) {}
	int Start(const AudioClip &clip, bool, float volume) override
	{
		heard[clip.Name()] = volume;
		names.push_back(clip.Name());
		return names.size() - 1;
	}
	void SetVolume(int sound, float volume) override { heard[names[sound]] = volume; }
	void SetSide(int, float newSide) override { side = newSide; }
	void SetPaused(int, bool) override {}
	void Stop(int sound) override { heard.erase(names[sound]); }
};

struct AudioTest : testing::Test {
	AudioTest() { Audio::Open(std::make_unique<Ears>(heard)); }
	~AudioTest()
	{
		World::End();
		Audio::Close();
	}

	std::map<std::string, float> heard;
};
}

TEST_F(AudioTest, PlaysForTheLengthOfTheClipWithAndWithoutASoundCard)
{
	for (bool hasCard : {true, false}) {
		if (!hasCard)
			Audio::Close();
		AudioSource &source = NewObject("voice").Add<AudioSource>();
		EXPECT_FALSE(source.IsPlaying());
		source.clip = Clip("line", 1);
		source.Play();
		World::Frame(0.6f);
		EXPECT_TRUE(source.IsPlaying());
		source.SetPaused(true);
		EXPECT_FALSE(source.IsPlaying());
		World::Frame(5);
		source.SetPaused(false);
		World::Frame(0.3f);
		EXPECT_TRUE(source.IsPlaying());
		World::Frame(0.2f);
		EXPECT_FALSE(source.IsPlaying());

		source.loops = true;
		source.Play();
		World::Frame(10);
		EXPECT_TRUE(source.IsPlaying());
		source.Stop();
		EXPECT_FALSE(source.IsPlaying());
	}
}

TEST_F(AudioTest, ASoundPlayedOnceCutsNothing)
{
	AudioSource &source = NewObject("music").Add<AudioSource>();
	source.clip = Clip("music", 1);
	source.Play();
	source.PlayOnce(Clip("bell", 2));
	source.PlayOnce(Clip("horn", 0.5f));
	Audio::PlayOnce(Clip("click", 1));
	Audio::PlayOnce(AudioClip());
	EXPECT_EQ(heard.size(), 4u);
	World::Frame(1.5f);
	EXPECT_TRUE(source.IsPlaying());
	source.GetObject().SetActive(false);
	EXPECT_FALSE(source.IsPlaying());
	EXPECT_EQ(heard.count("bell"), 0u);
}

TEST_F(AudioTest, SoundsComeFromTheirPlace)
{
	Object &ears = NewObject("ears");
	ears.Add<AudioListener>();
	AudioSource &source = NewObject("creature").Add<AudioSource>();
	source.clip = Clip("song", 100);
	source.spatialBlend = 1;
	source.greatestDistance = 11;
	source.Play();
	const std::pair<float, float> volumes[] = {{0.5f, 1}, {6, 0.5f}, {20, 0}};
	for (auto [distance, volume] : volumes) {
		source.GetObject().SetPosition({distance, 0, 0});
		World::Frame(0.1f);
		EXPECT_FLOAT_EQ(heard.at("song"), volume);
	}
	EXPECT_EQ(Ears::side, 1);
	source.GetObject().SetPosition({-3, 0, 4});
	World::Frame(0.1f);
	EXPECT_FLOAT_EQ(Ears::side, -0.6f);
	source.spatialBlend = 0;
	World::Frame(0.1f);
	EXPECT_EQ(heard.at("song"), 1);
	EXPECT_EQ(Ears::side, 0);
}

TEST_F(AudioTest, ATemplateNamesItsClip)
{
	AudioClip::SetSource([](std::string_view name) { return name == "logo" ? Clip("logo", 1) : AudioClip(); });
	AudioClip clip;
	struct : FieldReader {
		Referable &FindTarget(std::string_view, std::string_view) override { throw FieldError(""); }
		Referable &FindAbove(std::string_view) override { throw FieldError(""); }
	} reader;
	FieldText<AudioClip>::Read(clip, "\"logo\"", reader);
	EXPECT_EQ(clip.Name(), "logo");
	EXPECT_THROW(FieldText<AudioClip>::Read(clip, "lgoo", reader), FieldError);
	AudioClip::SetSource({});
}

TEST(SoundCard, PlaysManySoundsAtOnce)
{
	setenv("SDL_AUDIODRIVER", "dummy", 1);
	auto card = OpenSoundCard();
	ASSERT_TRUE(card);
	const AudioClip clip = Clip("loop", 0.1f);
	const int first = card->Start(clip, true, 0.5f);
	int last = first;
	for (int i = 0; i < 100; i++)
		last = card->Start(clip, true, 0.5f);
	EXPECT_EQ(last, first + 100);
	card->SetPaused(first, true);
	card->SetPaused(first, false);
	card->SetVolume(last, 0);
	card->Stop(first);
	card->Stop(first);
}

TEST(SoundCard, FallsSilentAndIsHeardAgainWithoutAClick)
{
	const std::string file = testing::TempDir() + "heard" + std::to_string(getpid());
	setenv("SDL_AUDIODRIVER", "disk", 1);
	setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
	setenv("SDL_DISKAUDIODELAY", "1", 1);
	auto card = OpenSoundCard();
	card->Start(Clip("hum", 5), false, 1);
	std::size_t size = 0;
	for (bool isSilent : {false, true, false}) {
		card->SetSilent(isSilent);
		size = std::filesystem::file_size(file) + 30000;
		StepUntil([] {}, [&] { return std::filesystem::file_size(file) > size; });
	}
	card.reset();
	std::vector<std::int16_t> heard(size / 2);
	std::ifstream(file).read(reinterpret_cast<char *>(heard.data()), std::streamsize(size));
	std::filesystem::remove(file);

	const auto loud = [](int sample) { return sample > 3000; };
	auto place = std::ranges::find_if(heard, loud);
	place = std::find(place, heard.end(), 0);
	EXPECT_NE(place, heard.end()) << "it was silent";
	EXPECT_NE(std::find_if(place, heard.end(), loud), heard.end()) << "and is heard again";
	for (place = std::ranges::find_if(heard, loud) + 100; place != heard.end(); place++)
		ASSERT_LT(std::abs(*place - place[-2]), 100) << place - heard.begin();
	for (const char *name : {"SDL_AUDIODRIVER", "SDL_DISKAUDIOFILE", "SDL_DISKAUDIODELAY"})
		unsetenv(name);
}

TEST(SoundCard, ItsAbsenceIsOneLineInTheLogAndItsReturnIsHeard)
{
	std::string log;
	const LogListener listener([&](LogLevel, std::string_view text) { log += text; });
	setenv("SDL_AUDIODRIVER", "none such", 1);
	auto card = OpenSoundCard();
	EXPECT_FALSE(AudioClip::FromFile("noise", "no wave"));
	const AudioClip clip = Clip("any", 1);
	const int song = card->Start(clip, true, 1);
	EXPECT_EQ(card->Start(clip, false, 1), 0);
	EXPECT_EQ(log.find("the game is silent"), log.rfind("the game is silent"));
	EXPECT_THAT(log, HasSubstr("the game is silent"));
	EXPECT_THAT(log, HasSubstr("\"noise\" is no WAV or Ogg file"));

	setenv("SDL_AUDIODRIVER", "dummy", 1);
	SDL_Event isGone{.type = SDL_AUDIODEVICEREMOVED};
	isGone.adevice.which = 2;
	for (int round = 0; round < 2; round++) {
		World::Frame(10);
		EXPECT_NE(card->Start(clip, false, 1), 0);
		EXPECT_EQ(Mix_Playing(-1), 2) << "the song goes on";
		SDL_PushEvent(&isGone);
	}
	World::Frame(10);
	card->Stop(song);
	card->Start(clip, false, 1);
	EXPECT_EQ(Mix_Playing(-1), 1) << "what was stopped meanwhile stays so";
	unsetenv("SDL_AUDIODRIVER");
	World::End();
}
