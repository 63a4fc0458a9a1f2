#pragma once

#include "records/gs_shared.h"
#include "server/Request.h"

// The days on which somebody has played in a garden. They bring the login rewards, and the till of this machine takes
// them for diamonds. Each date counts once, however the clock is turned, and one that it has shown too early counts
// when it comes.

// The player is here today. True when that is one more.
bool CountDay(Request &request);
// Tells the account how many there are to give.
void TellDays(const Request &request, GSProto::AccountAssets &assets);
// He may have fewer, when another device was quicker. Then he owes the rest.
void GiveDays(Request &request, GSProto::AccountAssets &assets, int days);
