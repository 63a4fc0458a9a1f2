#pragma once

#include "server/Request.h"

// Lets new players begin at a later level or in another garden, as the server's settings say (ServerSettings::level and
// garden).

// Throws a FormatError when the game does not have the level or the garden of the settings. The message lists the valid
// ones.
void CheckBeginning(const GameData &data);
// Brings an account that has just been made to the level and the garden of the settings: completes the tasks and
// tutorials of earlier levels, and opens the land that belongs to them.
void BeginLater(Request &request);
