#pragma once

// While an object of this class exists, windows that open by themselves stay in their queue (windows/WindowQueue.h):
// all, or those of one kind.
class HeldTasks {
public:
	enum What {
		All, // all, while a picture covers the board, somebody talks, land opens or heals, or a hand carries something
		Windows, // those that cover the board; tags beside the board may come
		Offers,  // those that can wait, while a tutorial is running
		Kinds
	};

	explicit HeldTasks(What what = All);
	~HeldTasks();
	HeldTasks(const HeldTasks &) = delete;
	HeldTasks &operator=(const HeldTasks &) = delete;

	static bool Any(What what);

private:
	const What mWhat;
};
