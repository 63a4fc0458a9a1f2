#include "model/SpecialActivity.h"

#include "core/ServerClock.h"
#include "model/PlayInfoData.h"

namespace {
constexpr int FirstLevel = 6;
constexpr int Wednesday = 3, Thursday = 4, Friday = 5;
constexpr int DaySeconds = 86400;
constexpr int s_GenerateEnergyDropStartHour = 12;
constexpr int s_GenerateEnergyDropTotalTimeS = 36000;
}

SpecialActivity GenerateSpecialActivity(DateTime now, int level)
{
	const int day = now.DayOfWeek();
	const int days = int(now.SecondsSince(DateTime(2022, 5, 1)) / DaySeconds);
	const bool isKnown = days >= 0; // before the server has told the time, it is 1970
	if (!isKnown || level < FirstLevel || (day != Wednesday && day != Thursday))
		return {};
	const auto kind = eSpecialActivityType(days / 7 % 4 + 1);
	const int today = now.Hour() * 3600 + now.Minute() * 60 + now.Second();
	if (kind != eSAT_EnergyDrop)
		return {kind, (Friday - day) * DaySeconds - today};
	const int sinceStart = today - s_GenerateEnergyDropStartHour * 3600;
	return sinceStart < 0 ? SpecialActivity() : SpecialActivity{kind, s_GenerateEnergyDropTotalTimeS - sinceStart};
}

SpecialActivity CurrentSpecialActivity()
{
	return GenerateSpecialActivity(ServerClock::GetDateTime(), PlayInfoData::iCurrentLevel());
}
