#pragma once

#include "engine/PerRun.h"

#include <string>

// The way onto a map: from the sign-in, and from one map to the next.
namespace mapScenes {
// The home map, the island, or the map of this festival (see eMapMode).
void LoadDiyMapScene(int mode, int activityId);
void LoadMainScene();
void LoadInstanceScene();
}

// The scene that is loaded in place of the home map; empty: the home map itself.
inline PerRun<std::string> mainScene;

// True until the home screen has opened once since the logo scene.
inline PerRun<bool> comesFromLogo = true;
