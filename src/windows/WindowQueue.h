#pragma once

#include <functional>
#include <optional>
#include <vector>

enum enFuncName : int; // windows/enFuncName.h

// The windows that open by themselves, not by a tap, wait here. The stack of screens (UIRootCacheManager) opens the
// next one when all others are closed, by these rules:
//
//  1. First come, first served, one at a time.
//  2. None comes at the logo, while somebody talks, while land opens or heals, or while the player carries something.
//  3. What only tells is a tag beside the board, and may come while he plays. A window also waits until his hands have
//     rested, and nothing flies to its counter.
//  4. What can wait comes after some play without a window, not while a tutorial leads him. Windows that came later may
//     pass it.
//  5. What costs money comes only right after the player has left the market. Others may pass it, too.
//
// Rules 2 to 4 are kept by whoever is busy, with HeldTasks; the row of a window in Windows.cpp says which of 3 to 5 is
// its own (WindowTurn).
class WindowQueue {
public:
	// The task keeps its place while its window is open, and leaves at once when no window opens after all.
	void Add(enFuncName window, std::function<void()> open);
	void Remove(enFuncName window);
	void Clear() { mTasks.clear(); }
	void OpenNext();
	bool IsEmpty() const { return mTasks.empty(); }

	bool IsWaiting(enFuncName window) const;
	// Those that can wait (AfterPlay, AfterShopping) do not count, as they may be here for long.
	bool IsAnyWaitingBut(enFuncName window) const;
	// Windows that wait for a move of the player do not count: they and the tutorials would wait for each other.
	bool IsAnyDue() const;
	bool HasSomethingToTell() const;
	// The player can read now what this tag has to tell.
	void HasTold(enFuncName window);

	// What the rules need to know of the player.
	void HandleOpened(enFuncName window);
	void HandleClosed(enFuncName window);
	void HandleMove();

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
	std::optional<double> mPlaysSince; // none at the start and after each window, until the player moves something
	bool mHasShopped = false;          // and has done nothing else since
};
