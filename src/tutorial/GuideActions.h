#pragma once

#include "tutorial/GuideSteps.h"

// Carries out what the steps of the tutorials say: on the board and its view, on the home screen, and on the overlay.
// GuideManager decides which step comes next.
namespace guideActions {
// Carries out one action of a step. Returns false when the step ends with it.
bool Do(const GuideAction &action, int step);
// Shows the parts of the home screen that a tutorial begins with.
void ShowDoors(int guide);
// Gives the player back all that tutorials take away, and removes everything that points at something.
void GiveBack();
// Only lets the player touch everything again: the hints stay.
void FreeHands();
// Moves the view back to what the tutorial points at, if none of that can be seen. Returns whether it has moved.
bool LookAgain();
// Whether the player sees already what a tutorial shows in a step, and in those that follow by themselves, so that the
// view need not move.
bool StaysInView(int guide, int step = 1);
}
