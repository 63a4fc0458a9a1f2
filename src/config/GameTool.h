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

// How texts of the screens are coloured, and how wide they are.
class GameTool {
public:
	// A run of text in a colour stands between these two: "[fff45c]LV.3[-]". Other numbers than the above are white.
	static std::string GetColorStr(int gameColor);
	static std::string GetColorStrEnd() { return "[-]"; }
	static Color GetColor(int gameColor);
	// The colour of the frames around items of a quality (bg_item_lv1 to 6).
	static Color GetItemQualityColor(int quality);
	// The label of the tab that is open, and of the others.
	static void SetClickLabel(Label &label);
	static void SetNormalLabel(Label &label);

	// What fits of a typed text into that many places, and how many places a text takes. Ideographs and emoji take two,
	// all other characters one.
	static std::string SubInputString(std::string_view strContent, int MaxplacesNum);
	static int CalculateString(std::string_view strContent);

	// Whether two moments, in seconds of one clock, lie on the same day.
	static bool IsSameDay(std::int64_t one, std::int64_t other) { return one / 86400 == other / 86400; }
	// Notices among the mails come in Base64. Any other text is returned as it is, with a line in the log.
	static std::string Base64Decode(std::string_view text);

	// Older names of what stands in TimeTexts.h and in the engine.
	static std::string GetFreeChestDscTimeBySecond(int s) { return timeTexts::HHMMSS(s); }
	static std::string GetMMSSTimeBySecond(int s) { return timeTexts::MMSS(s); }
	static std::string GetDscTimeBySecond(int s) { return timeTexts::HoursMinutes(s); }
	static std::string GetDDHHTimeBySecond(int s) { return timeTexts::DDHH(s); }
	static std::string GetDDHHMMTimeBySecond(int s) { return timeTexts::DDHHMM(s); }
	static std::string GetNormalTimeBySecond(int s) { return timeTexts::Coarse(s); }
	static std::string GetNormal2TimeBySecond(int s) { return timeTexts::CoarseWithMinutes(s); }
	static std::string GetDscTimeByHour(int hours) { return timeTexts::DaysAndHours(hours); }
	static int GetHourBySecond(int s) { return s / 3600; }
	static int Second2Day(int s) { return s <= 0 ? 0 : s / 86400; }
	static DateTime ConvertTimeStampToDateTime(std::int64_t ms) { return DateTime().PlusMilliseconds(ms); }
	static DateTime ConvertTimeStampSecondToDateTime(std::int64_t s) { return DateTime().PlusSeconds(s); }
	static std::string CalcStringMd5(std::string_view text) { return Md5(text); }
};
