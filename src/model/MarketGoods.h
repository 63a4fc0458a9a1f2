#pragma once

#include "records/qv_shop.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Chooses the goods that lie in the market today. A column of a stall (a cell of the table "FenroMaket") names several
// rows of the table "Shop" and when each is due. FenroMarketScript shows the goods.
namespace marketGoods {
// Returns whether the player has found what this row of the shop sells.
using IsFound = std::function<bool(int shopId)>;

// Returns the shop row for a player's level; 0 for none. "12#5#9#1|13#9#99#0" means row 12 from level 5 to 8, once its
// element is found, and row 13 from level 9 on.
int ByLevel(std::string_view column, int level, const IsFound &isFound);
// Returns the last row of such a list that can be offered: its element is found, or need not be. Returns 0 for none.
int LastFound(std::string_view column, const IsFound &isFound);

// Draws one row a day from a list such as "12#13#14". Returns a note of the row and the time (in seconds). A player who
// pays for new goods does not get the row `before` again, unless there is no other.
std::string NewNote(std::string_view column, std::int64_t now, int before = 0);
// Returns the row in a note; nothing unless the note is of today.
std::optional<int> ReadNote(std::string_view note, std::int64_t now);

// A gift pack for real money, and what decides whether it lies in the market.
struct Gift {
	RecordRef<QVGame::StoreItem> row;
	bool isDue = false;      // its conditions are met, and its time is not over
	bool isOwned = false;    // the player has bought it
	bool isReminder = false; // it was offered in a window of its own, and not bought
};
// Returns the packs that are shown, in order: all reminders; of series 1, the first pack that is due and not bought; of
// series 2, the last one, unless a later one was bought; of series 3, all.
std::vector<RecordRef<QVGame::StoreItem>> ShownGifts(const std::vector<Gift> &gifts);
}
