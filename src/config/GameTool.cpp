#include "config/GameTool.h"

#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"

#include <algorithm>
#include <array>

namespace {
constexpr std::array<int, 17> colors = {0x51d3fb, 0x313131, 0x00c3ff, 0xffa5a5, 0x8db6ed, 0xb4b4b4, 0x9ffa6d, 0xdadada,
	0xa0eeff, 0xfff45c, 0x1e3960, 0x30f81b, 0xffad0e, 0xbddff2, 0xf11010, 0x007205, 0x000000};

constexpr std::array<int, 6> qualities = {0xf3d9a8, 0xa9e065, 0x86d2f6, 0xbd9cf4, 0xffc53f, 0xff8f80};

Color ReadColor(int color)
{
	return {(color >> 16) / 255.0f, (color >> 8 & 0xff) / 255.0f, (color & 0xff) / 255.0f, 1};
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
	return ReadColor(colors[gameColor - 1]);
}

Color GameTool::GetItemQualityColor(int quality)
{
	return ReadColor(qualities[std::clamp(quality, 1, int(qualities.size())) - 1]);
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

std::string GameTool::Base64Decode(std::string_view text)
{
	try {
		return ValidText(FromBase64(text));
	} catch (const FormatError &error) {
		LogWarning(error.what());
		return std::string(text);
	}
}
