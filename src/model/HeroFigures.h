#pragma once

#include "engine/Math.h"
#include "engine/Record.h"

#include <map>
#include <string>
#include <vector>

struct TankItemInfo;

// Numbers and pictures for heroes: how many the player may have, how their quality looks, how strong they are.
namespace heroFigures {
// Return whether there is room for one more hero, or one more worker. Always true before the login.
bool IsCanAddHero();
bool IsCanAddTuvo();
// Return how many more heroes or workers there is room for; 0 before the login.
int AddHeroNum();
int AddTuvoNum();
// Returns the hero to whom a worker on the open map belongs; null when there is none.
RecordRef<TankItemInfo> GetTankItemInfoByTuvoUUID(int uid);
// Returns whether a worker can be raised: there is a next level, and two more workers of the same kind are on the board
// and belong to no hero.
bool IsRoleAdvanceTuvoTip(int uid);

// Return the pictures for a hero's quality, and how many stars it has.
std::string GetHeroQualityBg(int quality);
std::string GetQualityBgName(int quality);
std::string GetQualityGemIcon(int quality);
int GetHeroStarNum(int quality);
// Returns the name of a hero's quality. There are five names; the qualities between two of them add a plus to the lower
// name.
std::string GetQualityName(int quality);
Color GetQualityColor(int quality);
// Returns the name of an item's quality, which is one of the five without a plus.
inline std::string GetItemQualityDesLoc(int quality)
{
	return GetQualityName(2 * quality - 1);
}
// Returns a text that says for whom equipment is made, by the tendency of heroes (4 is any), and where it is worn.
// `part` counts from 1.
std::string GetEquipTypeDes(int tendency, int part);
// Returns the quality with which heroes join, whatever their level.
constexpr int GetHeroQualityByLevel(int)
{
	return 2;
}
inline std::string GetItemQualityBg(int quality)
{
	return "bg_item_lv" + std::to_string(quality);
}
// Returns the background of a hero's picture, which gets more precious every ten levels.
std::string GetHeroLevelBg(int level);
// Returns the background of titles, which is the same for all qualities.
constexpr const char *GetTitleQualityBg(int)
{
	return "bg_title_green";
}
inline std::string GetRaceIcon(int iRaceType)
{
	return "ic_race_" + std::to_string(iRaceType);
}

// Returns the properties as a text for the player, one on each line.
std::string DescribeProperties(const std::map<int, int> &propertyDic);

// Returns the strength of somebody with these properties (Tuvo_Role_Property). With a hero given, his skills count,
// too.
int CalculateFightValue(const std::map<int, int> &propertyDic, const TankItemInfo *tankItemInfo = nullptr);
// Returns how much a piece of equipment adds to a hero's strength.
int CalculateTreasureFightValue(const TankItemInfo &hero, int equipID, int level);
int CalculateTotleFightValue(const std::vector<RecordRef<TankItemInfo>> &heroes);
// Returns the strength that a hero would have at another quality.
int CalculateFightValue(const TankItemInfo &hero, int quality);
// Returns the strength of a hero of this level, for opponents that the game itself plays. `extra` adds to his
// properties, written as in the tables: "力量#10".
int RobotFightValue(int tankID, int level, const std::vector<std::string> &extra = {});

// Returns the place in the season's ranking for a number of points. Where the table names a range, it is random.
int GetArenaRankByScore(int score);
// Returns the price of skipping a wait: a number of diamonds for each hour that has begun.
int GetResetTimeNeedDiamond(int s);
}
