#include "packer/Sound.h"
#include "engine/MusicStream.h"

#include <cmath>
#include <fstream>
#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {
constexpr int Rate = 44100;

class Sounds : public testing::Test {
protected:
	void TearDown() override { std::filesystem::remove_all(folder); }

	packer::SoundBook Book(const std::string &text)
	{
		std::filesystem::create_directories(folder);
		std::ofstream(folder / "all.txt") << text;
		return packer::SoundBook(folder);
	}

	std::filesystem::path folder = testing::TempDir() + "sounds" + std::to_string(getpid());
};

std::vector<std::int16_t> Hear(std::string_view file, bool loops, float seconds)
{
	std::vector<std::int16_t> samples(std::size_t(seconds * Rate) * 2, 1);
	MusicStream(file, loops, AUDIO_S16SYS, 2, Rate).Read(samples.data(), int(samples.size() * 2));
	return samples;
}

double Loudness(const std::vector<std::int16_t> &samples, float from, float to)
{
	double sum = 0;
	const std::size_t first = std::size_t(from * Rate) * 2, last = std::size_t(to * Rate) * 2;
	for (std::size_t i = first; i < last; i++)
		sum += std::pow(samples.at(i) / 32768.0, 2);
	return 10 * std::log10(sum / double(last - first) + 1e-12);
}
}

TEST_F(Sounds, MusicLoopsWithoutAGapAndIsAsLoudAsAnyOther)
{
	const packer::SoundBook book =
		Book("instrument pipe attack 0 fade 0 release 0 partials 1\nmusic hum tempo 60\n\tpipe loud 0.9 : A4 -\n");
	const std::string file = book.Play(*book.Entries().at(0)); // one second
	const std::vector<std::int16_t> loop = Hear(file, true, 3.5f);
	for (float time = 0.1f; time < 3.4f; time += 0.02f)
		EXPECT_NEAR(Loudness(loop, time, time + 0.02f), -24, 1.5) << time;

	const std::vector<std::int16_t> once = Hear(file, false, 2);
	EXPECT_GT(Loudness(once, 0.1f, 0.9f), -26);
	EXPECT_LT(Loudness(once, 1.1f, 2), -100);
	EXPECT_LT(Loudness(Hear("OggS, it says", true, 1), 0, 1), -100);
}

TEST_F(Sounds, MusicBeginsWithoutAClickWhileItsEndStillSounds)
{
	const packer::SoundBook book =
		Book("instrument pipe attack 0 fade 0 release 0.5 partials 1\nmusic hum tempo 60\n\tpipe : Bb4 -\n");
	const std::vector<std::int16_t> loop = Hear(book.Play(*book.Entries().at(0)), true, 1.1f);
	int step = std::abs(loop.front());
	for (std::size_t i = 2; i < loop.size(); i++)
		step = std::max(step, std::abs(loop[i] - loop[i - 2]));
	EXPECT_LT(step, 800) << "as steep as the wave itself, which has 430";
}

TEST_F(Sounds, TurnsOfASoundDifferInShortNotesAndStayInTuneInLongOnes)
{
	for (auto [length, isSame] : {std::pair("0.05", false), std::pair("0.3", true)}) {
		const packer::SoundBook book =
			Book(std::string("instrument bell\nsound tap turns 2\n\tbell A5 for ") + length + "\n");
		EXPECT_EQ(book.Play(*book.Entries().at(0)) == book.Play(*book.Entries().at(1)), isSame) << length;
	}
}

TEST_F(Sounds, WhatHasStepsKeepsToOneScale)
{
	const std::string bell = "instrument bell\nsound ping steps 3\n\tbell ";
	const packer::SoundBook book = Book(bell + "A5\n");
	ASSERT_EQ(book.Entries().size(), 3u);
	EXPECT_EQ(book.Entries()[2]->name, "ping3");
	EXPECT_NE(book.Play(*book.Entries()[0]), book.Play(*book.Entries()[2]));
	const packer::SoundBook wrong = Book(bell + "F5\n");
	EXPECT_THAT([&] { wrong.Play(*wrong.Entries()[1]); }, ThrowsMessage<std::exception>(HasSubstr("C, D, E, G and A")));
}
