#pragma once

// While an object of this class exists, windows that open by themselves stay in their queue (windows/WindowQueue.h):
// all, or those of one kind.
class HeldTasks {
public:
	enum What {
		All,     // the logo stands, somebody talks, land opens or heals, or the player carries something
		Windows, // what covers the board; tags beside it may come
		Offers,  // what can wait: a tutorial leads the player
		Kinds
	};

	explicit HeldTasks(What what = All);
	~HeldTasks();
	HeldTasks(const HeldTasks &) = delete;
	HeldTasks &operator=(const HeldTasks &) = delete;

	static bool Any(What what);
	// For a moment, holds the windows that cover the board, so that the player sees what he has just made before a
	// window tells what it has brought.
	static void WhileItIsSeen();

private:
	const What mWhat;
};
