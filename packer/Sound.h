#pragma once

#include "packer/Source.h"

#include <map>
#include <memory>

namespace packer {

// All sounds and the music of the game, described in text files:
//
//     instrument bell attack 0.002 fade 0.5 partials 1 0 0.4 0 0.15
//
//     # A window opens.
//     sound open
//         bell G4 at 0 for 0.2 loud 0.5          also: to C5 (slides there)
//     sound grow steps 7                          grow1 to grow7, each a step higher on the scale of C D E G A
//     sound click turns 3                         click, click~2 and click~3 differ a little in pitch
//     music meadow tempo 92 echo 0.25             groups 3: every third eighth is stressed, not every fourth
//         bell loud 0.3 : C4 E4 G4 - . C3+G3      eighth notes: "-" holds, "." rests, "+" sounds together
//
// Lines with the same instrument in a piece of music follow each other; different ones sound at once, from the start.
// A line may be repeated: `bell loud 0.3 times 4 : ...`. "hiss" instead of a note is noise.
// "echo" is the strength of the reverb.
class SoundBook {
public:
	struct Entry {
		std::string name;
		std::string place;
		bool isMusic = false;
		float tempo = 0;
		float echo = 0;
		int group = 4;   // eighths of music, of which the first is stressed
		int higher = 0;  // steps above what the notes say
		float tuned = 1; // the pitch as a factor, slightly above or below 1
		std::deque<Line> lines;
	};

	// Reads all .txt files in a folder and below it.
	explicit SoundBook(const std::filesystem::path &folder);

	const std::vector<std::unique_ptr<Entry>> &Entries() const { return mEntries; }
	// Returns everything that the sound of an entry depends on, as one text (see Workshop).
	std::string Recipe(const Entry &entry) const;
	// Returns a sound as a WAV file, or music as an Ogg file. Any number of threads may play at once.
	std::string Play(const Entry &entry) const;

private:
	struct Instrument {
		float attack = 0.005f; // seconds until it is at its loudest
		float fade = 0.5f;     // seconds until a struck note is almost gone; 0 holds it as long as it is played
		float release = 0.08f; // seconds for which it sounds on after its end
		float wobble = 0;
		std::vector<float> partials = {1};
	};
	struct Note {
		float pitch = 0; // in hertz; 0 is noise
		float endPitch = 0;
		float start = 0;
		float length = 0;
		float loudness = 0;
	};
	using Wave = std::vector<float>;

	void Read(const std::filesystem::path &file);
	Instrument ReadInstrument(Line &line) const;
	const Instrument &Find(Line &line) const;
	void PlaySound(Wave &wave, const Entry &entry) const;
	void PlayMusic(Wave &wave, const Entry &entry) const;
	// The wave of a single note.
	static Wave Sounding(const Instrument &instrument, const Note &note);
	static void Add(Wave &wave, float start, const Wave &note, float loudness = 1);

	std::string mInstrumentText;
	std::map<std::string, Instrument> mInstruments;
	std::vector<std::unique_ptr<Entry>> mEntries;
};

}
