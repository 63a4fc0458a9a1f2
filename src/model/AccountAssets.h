#pragma once

#include "engine/Record.h"
#include "records/gs_shared.h"

#include <vector>

struct PlayInfoData;
struct ShopItemInfo;

// The server states all that the player holds in one account, GSProto::AccountAssets, and sends it with every answer
// that changes it. This is what the figures in it mean for the game; TankSystem::RefreshTankSystem applies it.

// To the profile, the board's counters, the timers and the activities.
void TakeAccountAssets(const GSProto::AccountAssets &assets, PlayInfoData &profile);
// What the bag shows of it.
std::vector<RecordRef<ShopItemInfo>> BagRows(const std::vector<RecordRef<GSProto::ItemInfo>> &items);
