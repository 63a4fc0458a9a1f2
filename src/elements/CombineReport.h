#pragma once

#include "engine/Math.h"
#include "garden/rules/Board.h"

// What a finished combine sets off besides the elements that come of it: its sound, the tasks and counts that it is
// part of, and what the server gives for it.
void ReportCombine(int element, const Board::Outcome &outcome, Vec3 place);
