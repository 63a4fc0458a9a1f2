#pragma once

#include "records/gs_shared.h"
#include "server/Request.h"

// Accounts and their assets. The client counts gold, energy and most other counters itself, and sends their values; the
// server counts diamonds and the bag.

// Returns whether there is an account with this id. Also returns false while the map of its home is missing from the
// game's data: the game then offers a new garden, and the old one again when the map is back.
bool AccountExists(const Request &request, std::string_view account);
// Makes the account of the request, with what every new player begins with.
void MakeAccount(Request &request);
// Mails the player the rewards of levels that an update has added, if he already had the experience for them. Each
// reward is sent once.
void SendRewardsOfNewLevels(Request &request);

// Returns the account's assets as they are now: expired items are gone, and purchases of earlier days no longer count
// towards the shop's daily limits.
GSProto::AccountAssets CurrentAssets(const Request &request);
// Saves the assets, and sends them to the client in an answer of their own.
void PushAssets(Request &request, const GSProto::AccountAssets &assets);

// Adds an amount, which may be negative, to a counter. The counter stays between 0 and 1,000,000,000; returns false
// when this limit cut the amount.
bool Add(std::int32_t &counter, std::int64_t amount);
// Adds the diamonds and bag items of an award list to the assets. The client gives everything else itself.
void Give(GSProto::AccountAssets &assets, std::string_view awards);
// Returns whether the item can be in the bag. Items that only stand for a counter, such as gold or diamonds, cannot.
bool BelongsInBag(int item);
void AddToBag(GSProto::AccountAssets &assets, int item, int count);
// Adds an item that expires after `seconds`. If the bag has this item already, it lasts that much longer.
void AddToBagFor(GSProto::AccountAssets &assets, int item, int seconds);
// Removes items from the bag. Returns false, and removes nothing, when the bag has fewer.
bool TakeFromBag(GSProto::AccountAssets &assets, int item, int count);
