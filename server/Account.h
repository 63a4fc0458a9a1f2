#pragma once

#include "records/gs_shared.h"
#include "server/Request.h"

// What an account has, kept under these names.
//
//     "profile"   AccountProfile    name and portrait
//     "progress"  AccountSegment    among others the tutorial's mask
//     "assets"    AccountAssets     all counters and the bag

// A new player, with what everybody begins with.
void MakeAccount(Request &request);

// The assets as the client wants them: with the server's clock.
GSProto::AccountAssets CurrentAssets(const Request &request);
