#include "server/Activities.h"

#include "engine/Text.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "server/Account.h"
#include "server/Board.h"

#include <algorithm>

namespace {
enum Activity { Build = 1, Chest, Festival, Festivals = 4 }; // four festivals take turns, with the numbers 3 to 6

// Days since 1970 of the first Monday and the first Friday.
constexpr int Monday = 4, Friday = 1;
constexpr int DayLength = 86400;
constexpr int FestivalMap = 1002;
constexpr int FestivalEnergy = 80;

std::int64_t LocalSeconds(const Request &request)
{
	return request.now / 1000 + TimeZone(request.now / 1000) * 3600;
}

GSProto::stActivityItem ItemOf(const ActivityRound &round, std::int64_t moment, std::int64_t now)
{
	return {.iID = round.activity, .iLeftTime = std::int32_t(moment - now)};
}

std::string BeginningOf(const ActivityRound &round)
{
	return "round of activity " + std::to_string(round.activity);
}

// Where the store keeps the player's last round of an activity; all festivals share one place.
std::string LastSeenOf(int activity)
{
	return "last seen of activity " + std::to_string(std::min<int>(activity, Festival));
}

// Returns whether the player does not see any activity yet. On his first day there is enough else to see.
bool IsSpared(const Request &request)
{
	const auto hasSeen = [&request](Activity activity) {
		return request.store.Read(request.account, LastSeenOf(activity)).has_value();
	};
	return request.data.settings.level <= 1 && !hasSeen(Build) && !hasSeen(Chest) && !hasSeen(Festival) &&
		   request.Load<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC>().iHaveLoginDays <= 1;
}

// Returns whether the player is in this round for the first time, and notes that he has been there. A clock that goes
// back to an earlier round begins nothing, and what was won is still there when the clock is put right.
bool IsNew(Request &request, const ActivityRound &round)
{
	const std::string place = LastSeenOf(round.activity);
	const std::string day = std::to_string(round.firstDay);
	const std::string last = request.store.Read(request.account, place).value_or("0");
	if (last != day)
		request.store.Write(request.account, place, day);
	return round.firstDay > ReadInt(last) && request.store.Read(request.account, BeginningOf(round)) != day;
}
}

std::vector<ActivityRound> ActivitiesOf(int day)
{
	const int week = (day - Monday) / 7, festivalWeek = (day + 1 - Friday) / 7;
	std::vector<ActivityRound> rounds{
		{.activity = week % 2 == 0 ? Build : Chest, .firstDay = week * 7 + Monday, .days = 4},
		{.activity = Festival + festivalWeek % Festivals, .firstDay = festivalWeek * 7 + Friday, .days = 3}};
	std::erase_if(
		rounds, [=](const ActivityRound &round) { return !round.IsRunning(day) && round.firstDay != day + 1; });
	return rounds;
}

void TellActivities(const Request &request, GSProto::AccountAssets &assets)
{
	const std::int64_t now = LocalSeconds(request);
	const int day = int(now / DayLength);
	GSProto::stPlayerAction &told = assets.playerAction.Make();
	told.lstActivity.clear();
	told.lstScheduleActivity.clear();
	if (IsSpared(request))
		return;
	for (const ActivityRound &round : ActivitiesOf(day)) {
		const std::int64_t begin = std::int64_t(round.firstDay) * DayLength;
		if (round.IsRunning(day))
			told.lstActivity.emplace_back(ItemOf(round, begin + std::int64_t(round.days) * DayLength, now));
		else
			told.lstScheduleActivity.emplace_back(ItemOf(round, begin, now));
	}
}

std::optional<GSProto::CMD_PUSH_SERVER_DATA_SC> BeginActivities(Request &request)
{
	if (IsSpared(request))
		return {};
	const int day = int(LocalSeconds(request) / DayLength);
	std::vector<ActivityRound> rounds = ActivitiesOf(day);
	std::erase_if(rounds, [&](const ActivityRound &round) { return !round.IsRunning(day) || !IsNew(request, round); });
	if (rounds.empty())
		return {};
	auto assets = request.Load<GSProto::AccountAssets>();
	GSProto::CMD_PUSH_SERVER_DATA_SC begun;
	for (const ActivityRound &round : rounds) {
		// The client offers the activity's pack again when this item is not in the bag.
		if (const auto *row = FindRow(request.data.activities, &QVGame::ActivityTimeItem::mActivityID, round.activity))
			TakeFromBag(assets, row->mItemID, 1);
		request.store.Write(request.account, BeginningOf(round), std::to_string(round.firstDay));
		if (round.activity == Build) {
			assets.iUnionMoney = begun.iUnionMoney = 0;
		} else if (round.activity == Chest) {
			assets.iExoticMoney = begun.iExoticMoney = 0;
		} else {
			assets.iActivityInstanceExp = begun.iActivityInstanceExp = 0;
			assets.iActivityInstanceEnergy = begun.iActivityInstanceEnergy = FestivalEnergy;
			ForgetBoard(request, FestivalMap);
		}
	}
	request.Save(assets);
	return begun;
}
