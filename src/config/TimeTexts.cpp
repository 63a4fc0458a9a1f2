#include "config/TimeTexts.h"

#include "config/TextOf.h"
#include "engine/DateTime.h"
#include "engine/Text.h"

#include <algorithm>

namespace {
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int HelperLeftText = 413, CardLeftText = 1993;
constexpr int MomentText = 62200; // the names of the months have the numbers after it

std::string TwoDigits(int number)
{
	return (number < 10 ? "0" : "") + std::to_string(number);
}

std::string With(int number, int unitText)
{
	return std::to_string(number) + TextOf(unitText);
}

// In languages that put a blank between the parts, the text of each unit ends with it.
std::string WithoutBlank(const std::string &text)
{
	return text.substr(0, text.find_last_not_of(' ') + 1);
}

// Returns what separates two parts of a time.
std::string Gap()
{
	return TextOf(enLanguage::KEY_STR_1484).ends_with(' ') ? " " : "";
}

std::string InLargestUnit(int seconds, int daysText, int hoursText, int minutesText)
{
	auto text = [](int id, int number) { return Format(TextOf(id), number); };
	if (seconds >= Day)
		return text(daysText, seconds / Day);
	return seconds >= Hour ? text(hoursText, seconds / Hour) : text(minutesText, seconds / Minute);
}
}

std::string timeTexts::HHMMSS(int seconds)
{
	return seconds <= 0 ? "" : TwoDigits(seconds / Hour) + ":" + MMSS(seconds % Hour);
}

std::string timeTexts::MMSS(int seconds)
{
	seconds = std::max(0, seconds);
	return TwoDigits(seconds / Minute) + ":" + TwoDigits(seconds % Minute);
}

std::string timeTexts::HoursMinutes(int seconds)
{
	if (seconds <= 0)
		return "";
	std::string text = seconds >= Hour ? With(seconds / Hour, enLanguage::KEY_GAMEMODEL_DSC_HOUR) : "";
	if (const int minutes = seconds / Minute % 60)
		text += Gap() + With(minutes, enLanguage::KEY_GAMEMODEL_DSC_MINTUTE);
	return text.empty() ? With(1, enLanguage::KEY_GAMEMODEL_DSC_MINTUTE) : text;
}

std::string timeTexts::DDHH(int seconds)
{
	if (seconds <= 0)
		return "";
	return (seconds >= Day ? With(seconds / Day, enLanguage::KEY_STR_1484) : "") +
		   With(seconds / Hour % 24, enLanguage::KEY_STR_1485);
}

std::string timeTexts::DDHHMM(int seconds)
{
	return seconds <= 0 ? "" : DDHH(seconds) + Gap() + With(seconds / Minute % 60, enLanguage::KEY_STR_1486);
}

std::string timeTexts::Coarse(int seconds)
{
	return seconds > Day ? DDHH(seconds) : seconds > Hour ? HoursMinutes(seconds) : MMSS(seconds);
}

std::string timeTexts::CoarseWithMinutes(int seconds)
{
	return seconds > Day ? DDHHMM(seconds) : Coarse(seconds);
}

std::string timeTexts::DaysAndHours(int hours)
{
	std::string text = hours >= 24 ? With(hours / 24, enLanguage::KEY_GAMEMODEL_DSC_DAY) : "";
	if (hours <= 0 || hours % 24 != 0)
		text += With(std::max(hours % 24, 1), enLanguage::KEY_GAMEMODEL_DSC_HOUR);
	return WithoutBlank(text);
}

std::string timeTexts::DaysOrClock(int seconds)
{
	return seconds > Day ? WithoutBlank(With(seconds / Day, enLanguage::KEY_STR_1484)) : HHMMSS(seconds);
}

std::string timeTexts::HelperLeft(std::string_view time, std::string_view colour)
{
	return Format(TextOf(HelperLeftText), Format("[{0}]{1}[-]", colour, time));
}

std::string timeTexts::CardLeft(int seconds)
{
	return Format(TextOf(CardLeftText), DDHH(seconds));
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
	return month >= 1 && month <= 12 ? TextOf(MomentText + month) : "";
}
