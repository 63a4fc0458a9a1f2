#include "config/AwardList.h"

#include "config/Currencies.h"
#include "core/BoundedInt.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "records/gs_shared.h"

#include <algorithm>

std::vector<Award> ReadAwardList(std::string_view text)
{
	std::vector<Award> awards;
	const std::vector<std::string> parts = Split(text, '#');
	for (std::size_t i = 0; i + 2 < parts.size(); i += 3) {
		auto type = TryReadInt(parts[i]), id = TryReadInt(parts[i + 1]), value = TryReadInt(parts[i + 2]);
		if (type && id && value)
			awards.push_back({*type, *id, *value});
		else
			LogWarning("no award: " + parts[i] + "#" + parts[i + 1] + "#" + parts[i + 2]);
	}
	return awards;
}

GSProto::AwardUnit Diamonds(int count)
{
	return {.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Diamond, .iVal = count};
}

bool IsDiamonds(const Award &award)
{
	return (award.type == GSProto::enAwardType_Prop && award.id == GSProto::enPropId_Diamond) ||
		   (award.type == GSProto::enAwardType_Item && award.id == CounterItem::Diamonds);
}

std::vector<GSProto::AwardUnit> ReadAwardUnits(std::string_view text)
{
	std::vector<GSProto::AwardUnit> units;
	for (const Award &award : ReadAwardList(text)) {
		auto same = std::ranges::find_if(
			units, [&](const auto &unit) { return unit.iType == award.type && unit.iId == award.id; });
		if (same != units.end()) {
			same->iVal = BoundedInt(double(same->iVal) + award.value);
			continue;
		}
		GSProto::AwardUnit &unit = units.emplace_back();
		unit.iType = award.type;
		unit.iId = award.id;
		unit.iVal = award.value;
	}
	return units;
}

bool CostsNothing(std::string_view price)
{
	return std::ranges::all_of(ReadAwardList(price), [](const Award &line) { return line.value <= 0; });
}

std::string WriteAwardList(const std::vector<Award> &awards)
{
	std::string text;
	for (const Award &award : awards)
		if (award.value != 0)
			text += Format("{0}{1}#{2}#{3}", text.empty() ? "" : "#", award.type, award.id, award.value);
	return text;
}
