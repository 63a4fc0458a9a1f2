#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"
#include "garden/rules/CombineHint.h"

#include <optional>

struct Gesture;

// Help for a player who asks how something is done: the view goes to where he can do it now, and a finger shows it
// again and again until he touches something on the board.
class ShownMove : public QVMonoSignleton<ShownMove> {
public:
	// Shows the nearest combine that leads towards a wanted element, or with 0 any combine. False when there is none
	// now, or somebody talks.
	static bool Show(int wanted);
	// Shows how this many of a kind are combined at once.
	static bool ShowGathering(int count);
	// Points at an element to be tapped or fed, or at the marker of closed land. The caller has already sent the view
	// there.
	static void ShowTap(const Object &thing);
	// Closes all windows, the panel over a block and an earlier finger: they would cover what is shown.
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

	DESCRIBED(ShownMove, Component)
};
