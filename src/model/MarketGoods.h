#pragma once

#include "records/qv_shop.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Which goods lie in the market today: a column of a stall (a cell of the table "FenroMaket") names several rows of the
// table "Shop" and when each is due. Rules alone; FenroMarketScript shows what they choose.
namespace marketGoods {
// Whether the player has found what this row of the shop sells.
using IsFound = std::function<bool(int shopId)>;

// "12#5#9#1|13#9#99#0": row 12 from level 5 to 8, once its element is found, row 13 from level 9 on. 0: nothing.
int ByLevel(std::string_view column, int level, const IsFound &isFound);
// The last one of the same list that is open, whatever the level.
int LastFound(std::string_view column, const IsFound &isFound);

// "12#13#14": one of them a day, by chance. The note keeps which, and since when (in seconds). A player who pays for
// new goods does not get `before` again, unless there is nothing else.
std::string NewNote(std::string_view column, std::int64_t now, int before = 0);
// What a note says, if it is of today.
std::optional<int> ReadNote(std::string_view note, std::int64_t now);

// A gift pack for real money, and what decides whether it lies in the market.
struct Gift {
	RecordRef<QVGame::StoreItem> row;
	bool isDue = false;      // its conditions hold
	bool isOwned = false;    // the player has bought it
	bool isReminder = false; // it was offered in a window of its own, and still waits
};
// The packs that are shown, in order. Of series 1 the first one that is due and not bought; of series 2 the last one,
// as long as none was bought after it; of series 3 all.
std::vector<RecordRef<QVGame::StoreItem>> ShownGifts(const std::vector<Gift> &gifts);
}
