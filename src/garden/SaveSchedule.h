#pragma once

#include <array>
#include <bit>

// What can be saved of a map and its player, each by itself; SavedParts.h has a row for each. The first ones have the
// numbers of the map's layers.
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

// What the server does not have yet. Whoever changes something asks for a save of its kind. All kinds that are due are
// sent together, so that the server always has a consistent state: an element that has just moved from the board into a
// bubble is never in both, and never in neither. The next upload waits for the answers to the last one. What was
// refused or not answered stays due and is sent again after a pause, which grows for each kind by itself.
class SaveSchedule {
public:
	void Ask(int kinds) { mDue |= kinds & SaveMapFlags::All; }
	// The kinds to send now, of those that may go; from here on they are on their way. Times are seconds.
	int Begin(double now, int allowed = SaveMapFlags::All);
	// The server has answered. An answer for kinds that are not under way any more changes nothing.
	void End(int kinds, bool isSaved, double now);
	// These kinds need not be saved any more.
	void Forget(int kinds);
	// The connection is gone, and the answers with it.
	void Lose();

	bool IsUnderway() const { return mUnderway & ~NeverAnswered; }
	int Unsaved() const { return mDue | (mUnderway & ~NeverAnswered); }
	int Unconfirmed() const { return mDue | mUnderway; } // also what nobody will ever confirm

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
	std::array<Pause, std::bit_width(unsigned(SaveMapFlags::All))> mPauses; // of each kind
};
