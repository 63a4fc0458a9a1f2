#pragma once

#include "server/Request.h"

// New players begin on the first day, unless whoever starts the server wants to try what comes later.

// Throws a FormatError that says what there is when the game has no such level or garden.
void CheckBeginning(const GameData &data);
// For an account that has just been made: the tasks and tutorials before its level are done, and the land that these
// open is open.
void BeginLater(Request &request);
