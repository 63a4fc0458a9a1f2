#include "core/GameTool.h"

#include "config/LocManager.h"
#include "engine/Encoding.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"

#include <array>

namespace {
constexpr std::array<int, 17> colors = {0x51d3fb, 0x313131, 0x00c3ff, 0xffa5a5, 0x8db6ed, 0xb4b4b4, 0x9ffa6d, 0xdadada,
	0xa0eeff, 0xfff45c, 0x1e3960, 0x30f81b, 0xffad0e, 0xbddff2, 0xf11010, 0x007205, 0x000000};

constexpr int minute = 60;
constexpr int hour = 60 * minute;
constexpr int day = 24 * hour;

// A number and its unit.
std::string Count(int number, int unit)
{
	return std::to_string(number) + LocManager::GetInstance().GetText(unit, true);
}

std::string TwoDigits(int number)
{
	return (number < 10 ? "0" : "") + std::to_string(number);
}

void SetLabel(Label &label, int grey, int outlineGrey)
{
	label.color = Color{grey / 255.0f, grey / 255.0f, grey / 255.0f};
	label.outline = Outline::Eight;
	label.outlineColor = Color{outlineGrey / 255.0f, outlineGrey / 255.0f, outlineGrey / 255.0f};
}

int Width(char32_t character)
{
	const bool isIdeograph = character >= 0x4E00 && character <= 0x9FA5;
	return isIdeograph || character > 0xFFFF ? 2 : 1;
}
}

std::string GameTool::GetColorStr(int gameColor)
{
	if (gameColor < 1 || gameColor > int(colors.size()))
		return "[FFFFFF]";
	char text[16];
	std::snprintf(text, sizeof text, "[%06x]", colors[gameColor - 1]);
	return text;
}

Color GameTool::GetColor(int gameColor)
{
	if (gameColor < 1 || gameColor > int(colors.size()))
		return {};
	const int color = colors[gameColor - 1];
	return {(color >> 16) / 255.0f, (color >> 8 & 0xff) / 255.0f, (color & 0xff) / 255.0f, 1};
}

void GameTool::SetClickLabel(Label &label)
{
	SetLabel(label, 255, 32);
}

void GameTool::SetNormalLabel(Label &label)
{
	SetLabel(label, 214, 21);
}

std::string GameTool::SubInputString(std::string_view strContent, int MaxplacesNum)
{
	std::size_t end = 0;
	for (std::size_t next = 0; next < strContent.size(); end = next) {
		MaxplacesNum -= Width(NextCharacter(strContent, next));
		if (MaxplacesNum < 0)
			break;
	}
	return std::string(strContent.substr(0, end));
}

int GameTool::CalculateString(std::string_view strContent)
{
	int width = 0;
	for (std::size_t next = 0; next < strContent.size();)
		width += Width(NextCharacter(strContent, next));
	return width;
}

std::string GameTool::GetFreeChestDscTimeBySecond(int s)
{
	if (s <= 0)
		return "";
	return TwoDigits(s / hour) + ":" + TwoDigits(s / minute % 60) + ":" + TwoDigits(s % 60);
}

std::string GameTool::GetMMSSTimeBySecond(int s)
{
	return s <= 0 ? "00:00" : TwoDigits(s / minute) + ":" + TwoDigits(s % 60);
}

std::string GameTool::GetDscTimeBySecond(int s)
{
	if (s <= 0)
		return "";
	std::string text;
	if (s >= hour)
		text = Count(s / hour, enLanguage::KEY_GAMEMODEL_DSC_HOUR);
	if (s / minute % 60 != 0)
		text += " " + Count(s / minute % 60, enLanguage::KEY_GAMEMODEL_DSC_MINTUTE);
	return text.empty() ? Count(1, enLanguage::KEY_GAMEMODEL_DSC_MINTUTE) : text;
}

std::string GameTool::GetDDHHTimeBySecond(int s)
{
	if (s <= 0)
		return "";
	std::string days = s >= day ? Count(s / day, enLanguage::KEY_STR_1484) : "";
	return days + Count(s / hour % 24, enLanguage::KEY_STR_1485);
}

std::string GameTool::GetDDHHMMTimeBySecond(int s)
{
	return s <= 0 ? "" : GetDDHHTimeBySecond(s) + " " + Count(s / minute % 60, enLanguage::KEY_STR_1486);
}

std::string GameTool::GetNormalTimeBySecond(int s)
{
	return s > day ? GetDDHHTimeBySecond(s) : s > hour ? GetDscTimeBySecond(s) : GetMMSSTimeBySecond(s);
}

std::string GameTool::GetNormal2TimeBySecond(int s)
{
	return s > day ? GetDDHHMMTimeBySecond(s) : GetNormalTimeBySecond(s);
}

std::string GameTool::GetDscTimeByHour(int hours)
{
	std::string text;
	if (hours >= 24)
		text = Count(hours / 24, enLanguage::KEY_GAMEMODEL_DSC_DAY);
	if (hours > 0 && hours % 24 != 0)
		text += Count(hours % 24, enLanguage::KEY_GAMEMODEL_DSC_HOUR);
	return text.empty() ? Count(1, enLanguage::KEY_GAMEMODEL_DSC_HOUR) : text;
}

std::string GameTool::CalcStringMd5(std::string_view text)
{
	return Md5(text);
}

std::string GameTool::Base64Decode(std::string_view text)
{
	try {
		return ValidText(FromBase64(text));
	} catch (const FormatError &error) {
		LogWarning(error.what());
		return std::string(text);
	}
}
