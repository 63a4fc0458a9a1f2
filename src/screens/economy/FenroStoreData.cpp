#include "screens/economy/FenroStoreData.h"

#include "config/GameTool.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "garden/MapMode.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"

#include <algorithm>

namespace {
constexpr int Pack = 80, Bonus = 10; // energy; the bonus is free
constexpr int ForFilm = 30;
constexpr int WheelLevel = 5, FilmLevel = 6;

// Numbers of texts.
constexpr int Wheel = 506, EnergyToBegin = 516, EnergyForTheRest = 517, EnergyForGold = 518;

GSProto::AwardUnit Some(int item, int count)
{
	return {.iType = GSProto::enAwardType_Item, .iId = item, .iVal = count};
}

GSProto::AwardUnit Gold(int count)
{
	return {.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Gold, .iVal = count};
}
}

std::vector<FenroStoreData> EnergyRows(const StoreVisitor &visitor)
{
	std::vector<FenroStoreData> rows;
	const bool isMain = visitor.map == eMM_MainGame;
	if (!isMain && visitor.map != eMM_ActivityMap)
		return rows;
	const int energy = isMain ? CounterItem::Energy : CounterItem::ActivityEnergy;
	const FenroStoreData pack{.mTextureIcon = isMain ? "eh_icon2" : "eh_icon2-2",
		.mLabelName = TextOf(EnergyToBegin),
		.mReward = Some(energy, Pack),
		.mAddReward = Bonus};
	const bool isBeginner = isMain && visitor.level < WheelLevel;

	if (isMain && (isBeginner || !visitor.hasFreeEnergy)) {
		rows.push_back(pack);
		rows.back().isGet = visitor.hasFreeEnergy;
	}
	if (isBeginner)
		rows.push_back({.type = FenroStoreTypeItem_UnLock, .iUnLockLevel = WheelLevel});
	if (!isBeginner) {
		if (isMain)
			rows.push_back({.type = FenroStoreTypeItem_LimitGift,
				.mTextureIcon = "eh_icon (2)",
				.mLabelName = TextOf(Wheel),
				.isGet = visitor.wheelSeconds > 0,
				.iDscTime = visitor.wheelSeconds,
				.mReward = Some(energy, 0)}); // the wheel says how much
		const int price = visitor.goldForOne * (Pack - Bonus);
		rows.push_back(pack);
		rows.back().mLabelName = TextOf(EnergyForGold);
		rows.back().mCost = Gold(price);
		if (const int count = visitor.gold / visitor.goldForOne; count > 0 && visitor.gold < price)
			rows.push_back({.mTextureIcon = isMain ? "eh_icon1" : "eh_icon1-2",
				.mLabelName = TextOf(EnergyForTheRest),
				.mCost = Gold(count * visitor.goldForOne),
				.mReward = Some(energy, count),
				.isNeedGift = true});
		if (isMain && visitor.level < FilmLevel)
			rows.push_back({.type = FenroStoreTypeItem_UnLock, .iUnLockLevel = FilmLevel});
		else
			rows.push_back({.type = FenroStoreTypeItem_AdGift,
				.mTextureIcon = isMain ? "eh_icon3" : "icon3-2",
				.isGet = !visitor.hasFilm,
				.mReward = Some(energy, ForFilm),
				.isNeedGift = true});
	}
	rows.push_back({.type = FenroStoreTypeItem_UnOpen});
	return rows;
}

namespace goldToEnergy {
int CountOfToday(std::string_view note, std::int64_t now)
{
	const std::vector<std::string> fields = Split(note, '#');
	const auto time = TryReadInt64(fields[0]);
	if (fields.size() < 2 || !time || !GameTool::IsSameDay(*time / 1000, now / 1000))
		return 0;
	return TryReadInt(fields[1]).value_or(0);
}

int GoldForOne(int countOfToday)
{
	struct Step {
		int below, gold;
	};
	constexpr Step steps[] = {{150, 5}, {300, 10}, {1'000'000, 15}};
	const auto *step = std::ranges::find_if(steps, [=](const Step &step) { return countOfToday < step.below; });
	return step == std::end(steps) ? steps[0].gold : step->gold;
}

std::string Note(int countOfToday, std::int64_t now)
{
	return ToText(now) + "#" + ToText(countOfToday);
}
}
