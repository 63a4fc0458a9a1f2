#pragma once

#include "engine/PerRun.h"

#include <string>

// What the sign-in leads to in place of the home map; empty: that is shown.
inline PerRun<std::string> mainScene;
