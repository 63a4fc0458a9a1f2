#pragma once

#include <optional>

// What the server does not have yet of a board. Whoever changes something asks for a save of its kind; one save is on
// its way at a time, the lowest kind first, and holds the board as it is then. What the server refuses or does not
// answer stays due and goes again after a pause that grows.
class SaveSchedule {
public:
	// Kinds are bits.
	void Ask(int kinds) { mDue |= kinds; }
	bool IsDue(int kind) const { return mDue & kind; }
	// The next kind to send; from here on it is on its way. Times are seconds of real time.
	std::optional<int> Begin(double now);
	// The server has answered. Answers to what is not on its way any more change nothing.
	void End(int kind, bool isSaved, double now);
	// The connection is gone, and the answer with it.
	void Lose();

	bool HasUnsaved() const { return mDue || mUnderway; }

private:
	void Fail(double now);

	int mDue = 0;
	int mUnderway = 0;
	double mSince = 0;
	double mPause = 0;
	double mNotBefore = 0;
};
