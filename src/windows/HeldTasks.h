#pragma once

// While one of these lives, windows that nobody has called stay in their queue (windows/WindowQueue.h). They come
// afterwards.
class HeldTasks {
public:
	enum What {
		All,     // the logo stands, somebody talks, land shows what it has, or the player carries something
		Windows, // what covers the board; tags beside it may come
		Offers,  // what can wait: a tutorial leads the player
		Kinds
	};

	explicit HeldTasks(What what = All);
	~HeldTasks();
	HeldTasks(const HeldTasks &) = delete;
	HeldTasks &operator=(const HeldTasks &) = delete;

	static bool Any(What what);
	// What the player has just made is seen before a window tells what it has brought.
	static void WhileItIsSeen();

private:
	const What mWhat;
};
