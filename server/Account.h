#pragma once

#include "records/gs_shared.h"
#include "server/Request.h"

// What an account has. Gold, energy and most other counters are the board's: it counts by itself, and sends what it has
// counted. Diamonds and the bag are the server's.

// One whose map is gone is unknown until that is back: so the game offers a new garden, and later the old one again.
bool AccountExists(const Request &request, std::string_view account);
// A new player, with what everybody begins with.
void MakeAccount(Request &request);
// What new levels bring comes when experience reaches them. Who had passed the last level before the game got more of
// them gets it by mail, once.
void SendRewardsOfNewLevels(Request &request);

// The assets as they are now: what has run out is gone, and the purchases of former days do not count any more.
GSProto::AccountAssets CurrentAssets(const Request &request);
// Keeps them, and tells the client in an answer of its own.
void PushAssets(Request &request, const GSProto::AccountAssets &assets);

// Moves a counter, as far as it can go: from none to a thousand million. False when that was not the whole way.
bool Add(std::int32_t &counter, std::int64_t amount);
// An award list's diamonds and items, as far as they are the server's to give.
void Give(GSProto::AccountAssets &assets, std::string_view awards);
// Counters of the board and diamonds have an item each, so that they can be shown; these are never in the bag.
bool BelongsInBag(int item);
void AddToBag(GSProto::AccountAssets &assets, int item, int count);
// Something that helps for a time.
void AddToBagFor(GSProto::AccountAssets &assets, int item, int seconds);
// False, and nothing is taken, when there are not as many.
bool TakeFromBag(GSProto::AccountAssets &assets, int item, int count);
