#pragma once

#include "engine/PerRun.h"
#include "login/LoginJosnData.h"

// The start-up document of this run, which the logo scene fetches, and the addresses that the screens need from it.
namespace startDocument {
inline PerRun<std::optional<LoginJosnData>> latest;   // as it came, also when it keeps the player out
inline PerRun<std::optional<LoginJosnData>> accepted; // the one that lets this build play

// Empty when the document does not have them.
std::string HomeSiteUrl();
std::string FeedbackUrl();
std::string ShareUrl();
}
