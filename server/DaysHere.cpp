#include "server/DaysHere.h"

#include "config/PriceInDays.h"
#include "engine/Text.h"
#include "records/gs_progress.h"

#include <iterator>
#include <set>

namespace {
using LoginDays = GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC;

constexpr std::string_view Dates = "days here", Given = "days given"; // places in the store

std::set<int> DatesOf(const Request &request)
{
	std::set<int> dates;
	if (const auto kept = request.store.Read(request.account, Dates)) {
		for (const std::string &date : Split(*kept, ' '))
			if (const std::optional<int> day = TryReadInt(date))
				dates.insert(*day);
		return dates;
	}
	// Older gardens know how many there were, and the last one.
	const int last = request.DayOf(request.Load<GSProto::AccountSegment>().iLastLoginTime);
	for (int before = 0; before < request.Load<LoginDays>().iHaveLoginDays; before++)
		dates.insert(last - before);
	return dates;
}

int GivenDays(const Request &request)
{
	return TryReadInt(request.store.Read(request.account, Given).value_or("")).value_or(0);
}
}

bool CountDay(Request &request)
{
	std::set<int> dates = DatesOf(request);
	const int today = request.Today();
	if (!dates.insert(today).second)
		return false;
	std::string text;
	for (int date : dates)
		text += (text.empty() ? "" : " ") + std::to_string(date);
	request.store.Write(request.account, Dates, text);
	auto days = request.Load<LoginDays>();
	days.iHaveLoginDays++;
	request.Save(days);
	return true;
}

void TellDays(const Request &request, GSProto::AccountAssets &assets)
{
	const std::set<int> dates = DatesOf(request);
	const auto upToNow = std::distance(dates.begin(), dates.upper_bound(request.Today()));
	assets.iCostMoneyCount = WriteDays(int(upToNow) - GivenDays(request));
}

void GiveDays(Request &request, GSProto::AccountAssets &assets, int days)
{
	request.store.Write(request.account, Given, std::to_string(GivenDays(request) + days));
	TellDays(request, assets);
}
