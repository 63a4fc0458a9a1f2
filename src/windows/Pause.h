#pragma once

// The player's pauses. Whatever can wait comes in one of them, so that it takes nothing out of his hands: offers
// (WindowQueue.h), tutorials, people who talk.
class Pause {
public:
	// Seconds after which he is not busy, and those after which he may not know how to go on.
	static constexpr double Short = 2.5, Long = 12;

	// Returns for how many seconds he has touched nothing, turned no wheel, and had nothing to read or to watch, such
	// as new land.
	static double Length();
	// Whether he pauses now, and does not aim at something either.
	static bool IsOn();

	// Called in each frame in which he has something to read or to watch.
	static void End();
};
