#pragma once

#include "config/TimeTexts.h"
#include "engine/DateTime.h"
#include "engine/Encoding.h"
#include "engine/Math.h"

#include <cstdint>
#include <string>
#include <string_view>

class Label;

// The text colours of the screens.
enum enGameColor {
	enGameColor_Default,
	enGameColor_1,
	enGameColor_2,
	enGameColor_3,
	enGameColor_4,
	enGameColor_5,
	enGameColor_6,
	enGameColor_7,
	enGameColor_8,
	enGameColor_9,
	enGameColor_10,
	enGameColor_11,
	enGameColor_12,
	enGameColor_13,
	enGameColor_14,
	enGameColor_15,
	enGameColor_16,
	enGameColor_17,
};

// Helper functions for the colours and widths of texts on the screens.
class GameTool {
public:
	// Texts between GetColorStr and GetColorStrEnd are coloured: "[fff45c]LV.3[-]". Unknown numbers give white.
	static std::string GetColorStr(int gameColor);
	static std::string GetColorStrEnd() { return "[-]"; }
	static Color GetColor(int gameColor);
	// Returns the colour of the frame around items of a quality (bg_item_lv1 to 6).
	static Color GetItemQualityColor(int quality);
	// Set the text colours of the open tab's label, and of the other tabs' labels.
	static void SetClickLabel(Label &label);
	static void SetNormalLabel(Label &label);

	// SubInputString cuts a typed text to a width, CalculateString returns the width of a text. Ideographs and emoji
	// count as two, all other characters as one.
	static std::string SubInputString(std::string_view strContent, int MaxplacesNum);
	static int CalculateString(std::string_view strContent);

	// Returns whether two moments, in seconds of the same clock, lie on the same day.
	static bool IsSameDay(std::int64_t one, std::int64_t other) { return one / 86400 == other / 86400; }
	// Decodes notices, which come in Base64 among the mails. Logs a warning for any other text, and returns it
	// unchanged.
	static std::string Base64Decode(std::string_view text);

	// Old names. New code calls the functions in TimeTexts.h.
	static std::string GetFreeChestDscTimeBySecond(int s) { return timeTexts::HHMMSS(s); }
	static std::string GetMMSSTimeBySecond(int s) { return timeTexts::MMSS(s); }
	static std::string GetDscTimeBySecond(int s) { return timeTexts::HoursMinutes(s); }
	static std::string GetDDHHTimeBySecond(int s) { return timeTexts::DDHH(s); }
	static std::string GetDDHHMMTimeBySecond(int s) { return timeTexts::DDHHMM(s); }
	static std::string GetNormalTimeBySecond(int s) { return timeTexts::Coarse(s); }
	static std::string GetNormal2TimeBySecond(int s) { return timeTexts::CoarseWithMinutes(s); }
	static std::string GetDscTimeByHour(int hours) { return timeTexts::DaysAndHours(hours); }
	// Return the whole hours, or days, in a number of seconds.
	static int GetHourBySecond(int s) { return s / 3600; }
	static int Second2Day(int s) { return s <= 0 ? 0 : s / 86400; }
	// Old names. New code calls the functions of the engine.
	static DateTime ConvertTimeStampToDateTime(std::int64_t ms) { return DateTime().PlusMilliseconds(ms); }
	static DateTime ConvertTimeStampSecondToDateTime(std::int64_t s) { return DateTime().PlusSeconds(s); }
	static std::string CalcStringMd5(std::string_view text) { return Md5(text); }
};
