#pragma once

#include "engine/Handler.h"

// The back key closes the topmost window (UIRootCacheManager::GoBack). Where none is open, this is raised: who shows
// something else that can be closed, such as a panel over a block, does it and says true. Only when there is nothing at
// all the player is asked whether to leave the game.
inline Multicast<bool &> onBackWithoutWindow;
