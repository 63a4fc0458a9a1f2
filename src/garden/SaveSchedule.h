#pragma once

#include <array>
#include <bit>

// The parts of a map, and of the player's data, that are saved separately; SavedParts.h has a row for each. The first
// ones have the numbers of the map's layers.
struct SaveMapFlags {
	enum : int {
		TileLayer1 = 1 << 1, // the elements, with what they still have to do and to give
		TileLayer4 = 1 << 4, // healing received
		TileLayer5 = 1 << 5, // fog
		Bubble = 1 << 6,
		Tuvo = 1 << 7,
		ElementFlag = 1 << 8,
		UnlockFlag = 1 << 9,
		ActivityRecord = 1 << 10,
		ElementAwardFlag = 1 << 11,
		Counters = 1 << 12,
		OfPlayer = ElementFlag | ActivityRecord | ElementAwardFlag | Counters, // the others are of one map
		All = TileLayer1 | TileLayer4 | TileLayer5 | Bubble | Tuvo | UnlockFlag | OfPlayer,
	};
};

// Keeps account of what the server does not have yet. Whoever changes something asks for a save of its kind. All kinds
// that are due are sent together, so that the server always has a consistent state: an element that has just moved from
// the board into a bubble is never in both, and never in neither. The next upload waits for the answers to the last
// one. Saves that were refused or not answered stay due, and are sent again after a pause, which grows separately for
// each kind.
class SaveSchedule {
public:
	void Ask(int kinds) { mDue |= kinds & SaveMapFlags::All; }
	// Returns the kinds to send now, out of the allowed ones, and notes that their answers are awaited. Times are
	// seconds.
	int Begin(double now, int allowed = SaveMapFlags::All);
	// To be called when the server has answered a save. Answers for kinds that are no longer awaited change nothing.
	void End(int kinds, bool isSaved, double now);
	// Notes that these kinds need not be saved any more.
	void Forget(int kinds);
	// To be called when the connection is lost. All kinds without an answer are due again.
	void Lose();

	bool IsUnderway() const { return mUnderway & ~NeverAnswered; }
	int Unsaved() const { return mDue | (mUnderway & ~NeverAnswered); }
	int Unconfirmed() const { return mDue | mUnderway; } // also sent kinds that need no answer

private:
	// A server need not answer these. They are only sent again when it refuses them or the connection breaks.
	static constexpr int NeverAnswered = SaveMapFlags::Tuvo;

	int mDue = 0;
	int mUnderway = 0;
	double mSince = 0;
	struct Pause {
		double length = 0;
		double end = 0;
	};
	std::array<Pause, std::bit_width(unsigned(SaveMapFlags::All))> mPauses; // the pause of each kind
};
