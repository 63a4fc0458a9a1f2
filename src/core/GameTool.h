#pragma once

#include "engine/DateTime.h"
#include "engine/Math.h"
#include "engine/Ref.h"

#include <cstdint>
#include <string>
#include <string_view>

class Label;
class Object;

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

// The screens' toolbox.
class GameTool {
public:
	// A run of text in a colour stands between these two: "[fff45c]LV.3[-]". Other numbers than the above are white.
	static std::string GetColorStr(int gameColor);
	static std::string GetColorStrEnd() { return "[-]"; }
	static Color GetColor(int gameColor);
	// The label of the tab that is open, and of the others.
	static void SetClickLabel(Label &label);
	static void SetNormalLabel(Label &label);

	// What fits of a typed text: ideographs are two places wide, all other letters one.
	static std::string SubInputString(std::string_view strContent, int MaxplacesNum);
	static int CalculateString(std::string_view strContent);

	// Times in seconds, as texts in the player's language. Of no time at all most have nothing to say.
	static std::string GetFreeChestDscTimeBySecond(int s); // 25:00:00, the countdown of most labels
	static std::string GetMMSSTimeBySecond(int s);         // 100:00
	static std::string GetDscTimeBySecond(int s);          // 25h 3min; at least one minute
	static std::string GetDDHHTimeBySecond(int s);         // 1d1h
	static std::string GetDDHHMMTimeBySecond(int s);       // 1d1h 3min
	// The shorter the time, the finer: above a day, above an hour, below. The second one tells days to the minute.
	static std::string GetNormalTimeBySecond(int s);
	static std::string GetNormal2TimeBySecond(int s);
	static std::string GetDscTimeByHour(int hours);
	// Whole hours and days.
	static int GetHourBySecond(int s) { return s / 3600; }
	static int Second2Day(int s) { return s <= 0 ? 0 : s / 86400; }

	// A time stamp, in milliseconds or seconds, as a moment that tells its hour and minute. The days are not those of
	// the calendar, since it counts from year 1.
	static DateTime ConvertTimeStampToDateTime(std::int64_t timeStamp)
	{
		return DateTime().PlusMilliseconds(timeStamp);
	}
	static DateTime ConvertTimeStampSecondToDateTime(std::int64_t fTimeStamp)
	{
		return DateTime().PlusSeconds(fTimeStamp);
	}
	// Whether two moments, in seconds of one clock, lie on the same day.
	static bool IsSameDay(std::int64_t one, std::int64_t other) { return one / 86400 == other / 86400; }

	static std::string CalcStringMd5(std::string_view text);
	// Titles of mails come this way. What is no Base64 is shown as it came.
	static std::string Base64Decode(std::string_view text);

	// Shows a short effect at a place in the world, by its name; it goes by itself. It moves along with the object that
	// it is bound to. Nothing happens when there is no such effect.
	static void PlayParticle(std::string_view effectStr, Ref<Object> bindObj, Vec3 position, int sortOrder);
	// An effect right before or behind a picture that it then belongs to: one that somebody has, or one from the pool
	// of its name. The first two go by themselves, the others stay.
	static void PlayParticle(Ref<Object> effect, Object &bindObj, bool isInFront);
	static void PlayParticle(std::string_view effectStr, Object &bindObj, bool isInFront);
	static void PlayParticleNotDestroy(Ref<Object> effect, Object &bindObj, bool isInFront);
	static void PlayParticleNotDestroy(std::string_view effectStr, Object &bindObj, bool isInFront);

	// One of the pieces that the table "Global" lists, by chance, again and again.
	static void PlayRandomBGM();
};
