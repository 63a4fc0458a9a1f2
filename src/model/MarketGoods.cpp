#include "model/MarketGoods.h"

#include "config/GameTool.h"
#include "core/NumberLists.h"
#include "engine/Random.h"
#include "engine/Text.h"

#include <algorithm>
#include <ranges>

namespace marketGoods {
namespace {
struct Entry {
	int shopId, from, below;
	bool mustBeFound;
};

// Entries that lack a field are left out.
std::vector<Entry> ReadEntries(std::string_view column)
{
	std::vector<Entry> entries;
	for (const std::string &text : Split(column, '|')) {
		const std::vector<std::string> fields = Split(text, '#');
		if (fields.size() < 4)
			continue;
		const auto shopId = TryReadInt(fields[0]), from = TryReadInt(fields[1]), below = TryReadInt(fields[2]);
		if (shopId && from && below && !fields[3].empty())
			entries.push_back({*shopId, *from, *below, fields[3] == "1"});
	}
	return entries;
}
}

int ByLevel(std::string_view column, int level, const IsFound &isFound)
{
	for (const Entry &entry : ReadEntries(column))
		if (entry.from <= level && level < entry.below)
			return entry.mustBeFound && !isFound(entry.shopId) ? 0 : entry.shopId;
	return 0;
}

int LastFound(std::string_view column, const IsFound &isFound)
{
	const std::vector<Entry> entries = ReadEntries(column);
	for (const Entry &entry : entries | std::views::reverse)
		if (entry.shopId != 0 && (!entry.mustBeFound || isFound(entry.shopId)))
			return entry.shopId;
	return 0;
}

std::string NewNote(std::string_view column, std::int64_t now, int before)
{
	std::vector<int> ids = Global::SplitToIntArray(column, '#');
	std::erase(ids, 0);
	if (ids.size() > 1)
		std::erase(ids, before);
	return ids.empty() ? "" : ToText(now) + "#" + ToText(ids[RandomInt(0, ids.size())]);
}

std::optional<int> ReadNote(std::string_view note, std::int64_t now)
{
	const std::vector<std::string> fields = Split(note, '#');
	if (fields.size() < 2)
		return {};
	const std::optional<std::int64_t> time = TryReadInt64(fields[0]);
	return time && GameTool::IsSameDay(*time, now) ? TryReadInt(fields[1]) : std::nullopt;
}

std::vector<RecordRef<QVGame::StoreItem>> ShownGifts(const std::vector<Gift> &gifts)
{
	std::vector<RecordRef<QVGame::StoreItem>> shown;
	bool hasFirst = false;
	int latest = -1; // the index in `shown` of the pack of series 2
	for (const Gift &gift : gifts) {
		const std::vector<std::string> series = Split(gift.row->mGiftSeries, '#');
		if (gift.isReminder) {
			shown.push_back(gift.row);
		} else if (series.size() < 2) {
			continue;
		} else if (series[0] == "2" && gift.isOwned) {
			if (latest >= 0)
				shown.erase(shown.begin() + latest);
			latest = -1;
		} else if (!gift.isDue || gift.isOwned) {
			continue;
		} else if (series[0] == "2" && latest >= 0) {
			shown[latest] = gift.row;
		} else if (series[0] == "2") {
			latest = static_cast<int>(shown.size());
			shown.push_back(gift.row);
		} else if (series[0] == "3" || (series[0] == "1" && !hasFirst)) {
			hasFirst |= series[0] == "1";
			shown.push_back(gift.row);
		}
	}
	return shown;
}
}
