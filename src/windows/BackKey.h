#pragma once

#include "engine/Handler.h"
#include "engine/Ref.h"

class Button;

// The back key closes the topmost window (UIRootCacheManager::GoBack). Where none is open, this is raised: who shows
// something else that can be closed, such as a panel over a block, does it and says true. Only when there is nothing at
// all the player is asked whether to leave the game.
inline Multicast<bool &> onBackWithoutWindow;

// A window without a cross that can be left all the same, such as a question to which "no" is an answer.
class HasWayOut {
public:
	virtual ~HasWayOut() = default;
	// The button that the back key presses; none when the player has to choose.
	virtual Ref<Button> WayOut() const = 0;
};
