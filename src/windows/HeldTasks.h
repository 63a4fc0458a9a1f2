#pragma once

// While one of these lives, no window opens by itself: somebody talks, new land shows what it has, or the player
// carries something. Those that wait for their turn come afterwards.
class HeldTasks {
public:
	HeldTasks();
	~HeldTasks();
	HeldTasks(const HeldTasks &) = delete;
	HeldTasks &operator=(const HeldTasks &) = delete;
};

// The same only for windows that would cover the board. Notes beside it may come.
class HeldWindows {
public:
	HeldWindows();
	~HeldWindows();
	HeldWindows(const HeldWindows &) = delete;
	HeldWindows &operator=(const HeldWindows &) = delete;

	// What the player has just made is seen before a window tells what it has brought.
	static void WhileItIsSeen();
};

// The same for offers and notices only: a tutorial leads the player.
class HeldOffers {
public:
	HeldOffers();
	~HeldOffers();
	HeldOffers(const HeldOffers &) = delete;
	HeldOffers &operator=(const HeldOffers &) = delete;

	static bool Any();
};
