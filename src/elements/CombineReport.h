#pragma once

#include "engine/Math.h"
#include "garden/rules/Board.h"

// Carries out what a finished combine sets off besides its results: plays the sound, counts the combine for the tasks,
// heals sick land, and asks the server for the reward if there is one.
void ReportCombine(int element, const Board::Outcome &outcome, Vec3 place);
