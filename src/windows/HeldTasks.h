#pragma once

// While an object of this class exists, windows that open by themselves stay in their queue (windows/WindowQueue.h):
// all, or those of one kind.
class HeldTasks {
public:
	enum What {
		All,     // all, while the logo shows, somebody talks, land opens or heals, or the player carries something
		Windows, // those that cover the board; tags beside the board may come
		Offers,  // those that can wait, while a tutorial is running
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
