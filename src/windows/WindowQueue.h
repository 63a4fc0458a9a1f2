#pragma once

#include <functional>
#include <optional>
#include <vector>

enum enFuncName : int; // windows/enFuncName.h

// The queue of the windows that open by themselves, not by a tap. The stack of screens (UIRootCacheManager) opens the
// next one when all others are closed, by these rules:
//
//  1. First come, first served, one at a time.
//  2. No window opens while the logo shows, somebody talks, land opens or heals, or the player carries something.
//  3. A window that only tells something is a tag beside the board, and may open while the player is busy there. Any
//     other window also waits until he has touched nothing for two seconds, and no icons fly to their counters.
//  4. A window that belongs to the player's arrival opens before he plays, or right behind another window, but not
//     while a tutorial is running. Windows that came later may pass it.
//  5. A window that can wait opens after some play without a window, but not while a tutorial is running. Windows that
//     came later may pass it.
//
// Rules 2 to 5 are kept by the code that is busy, which holds a HeldTasks object meanwhile. The row of a window in
// Windows.cpp says which of the rules 3 to 5 applies to that window (WindowTurn).
class WindowQueue {
public:
	// Adds a window, which `open` opens in its turn. The window stays in the queue while it is open, and leaves the
	// queue at once when `open` opens none after all.
	void Add(enFuncName window, std::function<void()> open);
	void Remove(enFuncName window);
	// Empties the queue. The player has just arrived.
	void Clear();
	void OpenNext();
	bool IsEmpty() const { return mTasks.empty(); }

	bool IsWaiting(enFuncName window) const;
	// Whether any other window waits. Windows that let others pass do not count, as they may be here for long.
	bool IsAnyWaitingBut(enFuncName window) const;
	// Whether it is the turn of any window. Windows that wait until the player plays do not count: they and the
	// tutorials would wait for each other.
	bool IsAnyDue() const;
	bool HasSomethingToTell() const;
	// Notes that the player can read now what this tag has to tell.
	void HasTold(enFuncName window);

	// Tell the queue that a window has opened or closed, or that the player has moved or tapped something.
	void HandleOpened(enFuncName window);
	void HandleClosed(enFuncName window);
	void HandlePlay();

private:
	struct Task {
		enFuncName window;
		std::function<void()> open;
		bool isOpened = false;
		bool isTold = false;
	};
	using Tasks = std::vector<Task>;

	bool IsDue(const Task &task) const;
	bool MayOpen(const Task &task) const;
	Tasks::iterator Find(enFuncName window);
	Tasks::iterator FindNext();

	Tasks mTasks;
	bool mIsOpening = false;
	// When the player began to play. Empty on his arrival and after each window, until he moves or taps something.
	std::optional<double> mPlaysSince;
};
