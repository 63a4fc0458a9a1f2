#pragma once

#include "engine/PerRun.h"
#include "login/LoginJosnData.h"

// The start-up document of this run (see LoginJosnData.h), which the logo scene fetches, and the addresses in it that
// the screens need.
namespace startDocument {
inline PerRun<std::optional<LoginJosnData>> latest;   // the last one received, even if it does not let this build play
inline PerRun<std::optional<LoginJosnData>> accepted; // the last one that lets this build play

// These return an empty text when the document lacks the address.
std::string HomeSiteUrl();
std::string FeedbackUrl();
std::string ShareUrl();
}
