#pragma once

#include "engine/PerRun.h"

#include <string>

// Opens the scenes of the maps, after the sign-in and when the player changes the map.
namespace mapScenes {
// Opens the home map, the island, or the map of a festival (see eMapMode).
void LoadDiyMapScene(int mode, int activityId);
void LoadMainScene();
void LoadInstanceScene();
}

// The name of a scene that is loaded instead of the home map; empty for the home map itself.
inline PerRun<std::string> mainScene;

// Whether the home screen has not opened yet since the logo scene.
inline PerRun<bool> comesFromLogo = true;
