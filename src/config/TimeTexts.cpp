#include "config/TimeTexts.h"

#include "config/TextOf.h"
#include "engine/DateTime.h"
#include "engine/Text.h"

#include <algorithm>

namespace {
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int HelperLeftText = 413, CardLeftText = 1993;
constexpr int MomentText = 62200; // the names of the months follow

std::string TwoDigits(int number)
{
	return (number < 10 ? "0" : "") + std::to_string(number);
}

// Languages that part them by a blank have it behind the unit.
std::string DaysAndHours(int days, int hours)
{
	std::string text = std::to_string(days) + TextOf(enLanguage::KEY_STR_1484);
	if (hours > 0)
		text += std::to_string(hours) + TextOf(enLanguage::KEY_STR_1485);
	return text.substr(0, text.find_last_not_of(' ') + 1);
}

std::string InLargestUnit(int seconds, int daysText, int hoursText, int minutesText)
{
	auto text = [](int id, int number) { return Format(TextOf(id), number); };
	if (seconds >= Day)
		return text(daysText, seconds / Day);
	return seconds >= Hour ? text(hoursText, seconds / Hour) : text(minutesText, seconds / Minute);
}
}

std::string timeTexts::Left(int seconds)
{
	seconds = std::max(0, seconds);
	if (seconds >= Day)
		return DaysAndHours(seconds / Day, seconds / Hour % 24);
	const std::string end = ":" + TwoDigits(seconds % 60);
	if (seconds < Hour)
		return std::to_string(seconds / Minute) + end;
	return std::to_string(seconds / Hour) + ":" + TwoDigits(seconds / Minute % 60) + end;
}

std::string timeTexts::HelperLeft(int seconds, std::string_view colour)
{
	return Format(TextOf(HelperLeftText), Format("[{0}]{1}[-]", colour, Left(seconds)));
}

std::string timeTexts::CardLeft(int seconds)
{
	return Format(TextOf(CardLeftText), Left(seconds));
}

std::string timeTexts::Ago(int seconds)
{
	if (seconds < Minute)
		return TextOf(enLanguage::KEY_CHATINFO_SENDTIME4);
	return InLargestUnit(
		seconds, enLanguage::KEY_PLAYERINFO_DAYS, enLanguage::KEY_PLAYERINFO_HOURS, enLanguage::KEY_PLAYERINFO_MINUTES);
}

std::string timeTexts::LastHere(int seconds)
{
	return InLargestUnit(seconds, enLanguage::KEY_PLAYERINFO_ONLINEBYDAYS, enLanguage::KEY_PLAYERINFO_ONLINEBYHOURS,
		enLanguage::KEY_PLAYERINFO_ONLINEBYMINUTES);
}

std::string timeTexts::ToGo(int seconds)
{
	return InLargestUnit(seconds, enLanguage::KEY_FIGHTTEAM_COLDTIMEDES3, enLanguage::KEY_FIGHTTEAM_COLDTIMEDES1,
		enLanguage::KEY_FIGHTTEAM_COLDTIMEDES2);
}

std::string timeTexts::Moment(DateTime time)
{
	return Format(
		TextOf(MomentText), time.Day(), Month(time.Month()), TwoDigits(time.Hour()) + ":" + TwoDigits(time.Minute()));
}

std::string timeTexts::Month(int month)
{
	return TextOf(MomentText + month);
}
