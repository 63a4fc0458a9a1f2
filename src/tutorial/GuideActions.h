#pragma once

#include "tutorial/GuideSteps.h"

// Carries out what the steps of the tutorials say: on the board and its view, on the home screen, and on the overlay.
// Which step comes next it leaves to the GuideManager.
namespace guideActions {
// False when the step ends here.
bool Do(const GuideAction &action);
// The player has all that tutorials take away, and nothing points anywhere any more.
void GiveBack();
// Only what he may do: the hints stay.
void FreeHands();
}
