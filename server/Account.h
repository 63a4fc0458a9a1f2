#pragma once

#include "records/gs_shared.h"
#include "server/Request.h"

// What an account has. The client counts gold, energy and most other counters itself, and sends their values; diamonds
// and the bag are counted by the server.

// An account whose map is missing from the game's data counts as unknown until the map is back. So the game offers a
// new garden meanwhile, and later the old one again.
bool AccountExists(const Request &request, std::string_view account);
// A new player, with what everybody begins with.
void MakeAccount(Request &request);
// After an update with new levels, a player who had the experience for them already gets their rewards by mail, once.
void SendRewardsOfNewLevels(Request &request);

// The assets as they are now: what has run out is gone, and the purchases of former days do not count any more.
GSProto::AccountAssets CurrentAssets(const Request &request);
// Saves the assets, and sends them to the client in an answer of their own.
void PushAssets(Request &request, const GSProto::AccountAssets &assets);

// Adds an amount, which may be negative, to a counter that stays between 0 and a thousand million. False when only a
// part of it was possible.
bool Add(std::int32_t &counter, std::int64_t amount);
// Gives the diamonds and bag items of an award list. All else in it is given by the client.
void Give(GSProto::AccountAssets &assets, std::string_view awards);
// Diamonds and the client's counters have an item each, only to be shown; these are never in the bag.
bool BelongsInBag(int item);
void AddToBag(GSProto::AccountAssets &assets, int item, int count);
// Adds an item that works for some time only. One that is there already works longer.
void AddToBagFor(GSProto::AccountAssets &assets, int item, int seconds);
// False, and nothing is taken, when there are not as many.
bool TakeFromBag(GSProto::AccountAssets &assets, int item, int count);
