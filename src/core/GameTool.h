#pragma once

#include "engine/DateTime.h"
#include "engine/Math.h"
#include "engine/Record.h"
#include "engine/draw/Texture.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class ActorAI;
class Label;
class Object;
class OrientedBlock;
struct ShopItemInfo;
struct TankItemInfo;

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

	// What an element of the board looks like in a window: one with a single picture as a flat texture, any other as a
	// live copy in the middle of the parent, a widget, with so many units to a cell of the board. Without a parent it
	// is always the texture. Sparks and stars around the element show only if wanted.
	struct ElementPicture {
		Texture texture;
		Ref<Object> skeldaAnimationObj;
	};
	static ElementPicture GetElementTexture(
		int elementID, Ref<Object> parent, float fScale, int blockSkinId, bool isShowEffect);
	// A whole block, shown on the screens and not on the board; none when there is no such element. The caller places
	// and destroys it.
	static Ref<OrientedBlock> GetElementOb(int elementID, int blockSkinId);
	// Only what is seen of it, below an object of the screens.
	static Ref<Object> GetElementOb(
		int elementID, int blockSkinId, Object &parent, Vec3 angles, Vec3 position, float scale);
	// How large the table wants it in windows.
	static float GetElementScale(int elementID);

	// Colours all that is seen below an object: pictures of the board in two ways, widgets apart from their labels.
	static void SetElementColor(const Object &tree, Color color);
	static void SetElementColor2(const Object &tree, Color color);
	static void SetUIColor(const Object &tree, Color widgets, Color labels);

	// One of the pieces that the table "Global" lists, by chance, again and again.
	static void PlayRandomBGM();
	// A row of the bag.
	static ShopItemInfo GetShopItemInfo(int shopItemType, int id, int value, int level);

	// Whether there is room for one more hero, and for one more worker. Before the login there always is.
	static bool IsCanAddHero();
	static bool IsCanAddTuvo();
	// For how many; 0 before the login.
	static int AddHeroNum();
	static int AddTuvoNum();
	// A worker on the board by its number; none when it is not there.
	static Ref<ActorAI> GetActorAIByUUID(int uid);

	// The pictures of a hero's quality, and of an item's.
	static std::string GetHeroQualityBg(int quality);
	static std::string GetQualityBgName(int quality);
	static std::string GetQualityGemIcon(int quality);
	static int GetHeroStarNum(int quality);
	static std::string GetItemQualityBg(int quality) { return "bg_item_lv" + std::to_string(quality); }
	static std::string GetRaceIcon(int iRaceType) { return "ic_race_" + std::to_string(iRaceType); }

	// How strong somebody with these properties (Tuvo_Role_Property) is; a hero's skills count, too.
	static int CalculateFightValue(const std::map<int, int> &propertyDic, const TankItemInfo *tankItemInfo = nullptr);
	// By how much a piece of equipment makes a hero stronger.
	static int CalculateTreasureFightValue(const TankItemInfo &hero, int equipID, int level);
	static int CalculateTotleFightValue(const std::vector<RecordRef<TankItemInfo>> &heroes);

	// The place in the season's ranking that so many points give, by chance where the table names a range.
	static int GetArenaRankByScore(int score);
	// What it costs not to wait: so many diamonds for each hour that has begun.
	static int GetResetTimeNeedDiamond(int s);
};
