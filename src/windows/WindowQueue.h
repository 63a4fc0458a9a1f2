#pragma once

#include <functional>
#include <optional>
#include <vector>

enum enFuncName : int; // windows/enFuncName.h

// The queue of the windows that open by themselves, not by a tap. They open one at a time, in the order in which they
// came, when no other window is open and the player has nothing to watch (HeldTasks):
//
//  1. A window belongs to what the player has just done or seen, so it comes at once, between two touches.
//  2. One that belongs to his arrival comes before he plays, else when he pauses (Pause.h).
//  3. One that can wait comes when he pauses after half a minute of play.
//  4. A window that only tells something is a tag beside the board. It may come while he is busy there, and no window
//     waits for it once it can be read: it goes on when that is closed.
//
// The row of a window in Windows.cpp says which of them it is (WindowTurn).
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
	// Whether it is the turn of any other window. Offers (AfterPlay) do not count, as they may be here for long.
	bool IsAnyWaitingBut(enFuncName window) const;
	// Whether it is the turn of any window. Windows that wait until the player plays do not count: they and the
	// tutorials would wait for each other.
	bool IsAnyDue() const;
	bool HasSomethingToTell() const;
	bool IsToCome(enFuncName window) const; // whether it waits, or is open but has not told anything yet
	// Notes that the player can read now what this tag has to tell.
	void HasTold(enFuncName window);

	// Whether the player has touched anything since his arrival or the last window.
	bool IsPlaying() const { return mPlaysSince.has_value(); }

	// Tell the queue that a window has opened or closed, or that the player touches something else.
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

	double PlayTime() const;
	bool IsDue(const Task &task) const;
	bool MayOpen(const Task &task) const;
	Tasks::iterator Find(enFuncName window);
	Tasks::iterator FindNext();

	Tasks mTasks;
	bool mIsOpening = false;
	bool mHasJustCome = true; // whether the player has only read windows since his arrival
	// When the player began to play. Empty on his arrival and after each window, until he touches something.
	std::optional<double> mPlaysSince;
};
