#pragma once

#include "engine/Object.h"
#include "tutorial/GuideSteps.h"

// Carries out what the steps of the tutorials say: on the board and its view, on the home screen, and on the overlay.
// GuideManager decides which step comes next.
namespace guideActions {
// Carries out one action. Returns false when the step ends with it.
bool Do(const GuideAction &action);
// Gives the player back all that tutorials take away, and removes everything that points at something.
void GiveBack();
// Only lets the player touch everything again: the hints stay.
void FreeHands();
// Returns whether a block can be seen between the counters and buttons of the home screen, with room for an arrow above
// it.
bool IsInView(const Ref<Object> &block);
}
