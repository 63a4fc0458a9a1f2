#pragma once

#include "engine/Handler.h"
#include "engine/Ref.h"

class Button;

// The back key closes the topmost window (UIRootCacheManager::GoBack). When none is open, this is raised: a listener
// that shows something else, such as a panel over a block, closes it and sets the flag. If nobody does, the player is
// asked whether to leave the game.
inline Multicast<bool &> onBackWithoutWindow;

// The interface of a window that has no close button but can be left all the same, such as a question to which "no" is
// an answer.
class HasWayOut {
public:
	virtual ~HasWayOut() = default;
	// Returns the button that the back key presses; null when the player has to choose.
	virtual Ref<Button> WayOut() const = 0;
};
