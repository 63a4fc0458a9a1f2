#include "model/BuildingLvUpFactory.h"

#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/TableOwnerMaking.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"

#include <algorithm>

template class TableOwner<BuildingLvUpFactory>;

void BuildingLvUpFactory::Initlize()
{
	LoadTables(mBuildingLvUpItemDic, mBuildingBuildItemDic);
}

std::vector<RecordRef<QVGame::BuildingLvUpItem>> BuildingLvUpFactory::BuildingLvUpItemByType(int type) const
{
	return mBuildingLvUpItemDic.FindAll([&](const auto &item) { return item.mBuildingType == type; });
}

std::vector<RecordRef<QVGame::BuildingBuildItem>> BuildingLvUpFactory::BuildingBuildItemByType(int type) const
{
	return mBuildingBuildItemDic.FindAll([&](const auto &item) { return item.mBuildingType == type; });
}

RecordRef<QVGame::BuildingBuildItem> BuildingLvUpFactory::BuildingBuildItemByShopId(int id) const
{
	const auto sold = mBuildingBuildItemDic.FindAll([&](const auto &item) { return item.mShopId == id; });
	return sold.empty() ? QVGame::BuildingBuildItem() : sold.back();
}

std::string BuildingLvUpFactory::GetTimeStr(int time)
{
	enum Text { DaysAndHours = 386, HoursAndMinutes, MinutesAndSeconds, Seconds, AtOnce };
	constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
	if (time >= day)
		return Format(TextOf(DaysAndHours), time / day, time / hour % 24);
	if (time >= hour)
		return Format(TextOf(HoursAndMinutes), time / hour, time / minute % 60);
	if (time >= minute)
		return Format(TextOf(MinutesAndSeconds), time / minute, time % minute);
	return time > 0 ? Format(TextOf(Seconds), time) : TextOf(AtOnce);
}

int BuildingLvUpFactory::GetNeedDiamondByType(int num, int type)
{
	constexpr int keys[] = {
		enGlobal::KEY_DIAMOND_BUILDINGTIME, enGlobal::KEY_DIAMOND_BUILDINGSTEEL, enGlobal::KEY_DIAMOND_BUILDINGEN};
	return type >= 0 && type < int(std::size(keys)) ? PlayerFactory::GetInstance().DiamondsFor(num, keys[type]) : 0;
}

BuildingLvUpFactory::Missing BuildingLvUpFactory::GetAddSource(std::string_view price)
{
	const std::vector<GSProto::AwardUnit> units = ItemFactory::GetInstance().CSVStringToAwardUnitList(price);
	auto lacking = [&](ePropId counter) {
		auto unit = std::ranges::find_if(
			units, [&](const auto &each) { return each.iType == GSProto::enAwardType_Prop && each.iId == counter; });
		const int owned = std::max(0, BoardCounters::GetInstance().Get(counter));
		return unit == units.end() ? 0 : std::max(0, unit->iVal - owned);
	};
	return {lacking(eP_Energy), lacking(eP_MagicStick)};
}
