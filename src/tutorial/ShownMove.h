#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"
#include "garden/rules/CombineHint.h"

#include <functional>
#include <optional>

struct Gesture;

// Help for somebody who asks how something is done: the view goes to where he can do it now, and a finger shows it
// again and again until he touches something on the board himself.
class ShownMove : public QVMonoSignleton<ShownMove> {
public:
	// The nearest combine that brings him nearer to a wanted element, or with 0 any. False when there is none now, or
	// somebody talks.
	static bool Show(int wanted);
	// How so many of a kind come together at once.
	static bool ShowGathering(int count);
	// Something that wants to be tapped or fed: an element, or the mark of closed land. The view is on its way there.
	static void ShowTap(const Object &thing);
	// What stands on a sign of the board comes first. The view goes on when it can have been read, unless the player
	// does something else meanwhile.
	static void ShowSign(Object &sign, std::function<void()> next);
	// Closes all windows, and what is open over a block: they would lie over what is shown. So would a finger from
	// before.
	static void ClearTheView();
	static bool IsShown();

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	static bool Show(const Board &board, const std::optional<CombineHint> &move);
	void HandleTouch(const Ref<Object> &block);
	void OnTap(const Gesture &);
	void End();
	void GoOn();

	bool mIsShown = false;
	Ref<Object> mSign; // that can be read before mNext; it goes with its map
	std::function<void()> mNext;

	DESCRIBED(ShownMove, Component)
};
