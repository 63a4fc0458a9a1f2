#pragma once

#include "engine/Math.h"
#include "engine/Record.h"

#include <map>
#include <string>
#include <vector>

struct TankItemInfo;

// The figures of the heroes: how many there may be, how their quality looks, how strong they are.
namespace heroFigures {
// Whether there is room for one more hero, and for one more worker. Before the login there always is.
bool IsCanAddHero();
bool IsCanAddTuvo();
// How many more there is room for; 0 before the login.
int AddHeroNum();
int AddTuvoNum();
// The hero with whom a worker of the open map goes; none where nobody does.
RecordRef<TankItemInfo> GetTankItemInfoByTuvoUUID(int uid);
// Whether a worker could rise: there is a next level, and two more of its kind are on the board, and go with no hero.
bool IsRoleAdvanceTuvoTip(int uid);

// The pictures of a hero's quality, and of an item's.
std::string GetHeroQualityBg(int quality);
std::string GetQualityBgName(int quality);
std::string GetQualityGemIcon(int quality);
int GetHeroStarNum(int quality);
// What a quality is called: five names, and between two of them the lower one with a plus.
std::string GetQualityName(int quality);
Color GetQualityColor(int quality);
// An item has one of the five names.
inline std::string GetItemQualityDesLoc(int quality)
{
	return GetQualityName(2 * quality - 1);
}
// For whom equipment is made, by the tendency of heroes (4 is any), and the place where it is worn, from 1.
std::string GetEquipTypeDes(int tendency, int part);
// Heroes join with this quality, whatever their level.
constexpr int GetHeroQualityByLevel(int)
{
	return 2;
}
inline std::string GetItemQualityBg(int quality)
{
	return "bg_item_lv" + std::to_string(quality);
}
// The background of a hero's picture, a more precious one every ten levels.
std::string GetHeroLevelBg(int level);
// The background of a title is the same for all.
constexpr const char *GetTitleQualityBg(int)
{
	return "bg_title_green";
}
inline std::string GetRaceIcon(int iRaceType)
{
	return "ic_race_" + std::to_string(iRaceType);
}

// What the player reads of properties: a line for each.
std::string DescribeProperties(const std::map<int, int> &propertyDic);

// How strong somebody with these properties (Tuvo_Role_Property) is; a hero's skills count, too.
int CalculateFightValue(const std::map<int, int> &propertyDic, const TankItemInfo *tankItemInfo = nullptr);
// By how much a piece of equipment makes a hero stronger.
int CalculateTreasureFightValue(const TankItemInfo &hero, int equipID, int level);
int CalculateTotleFightValue(const std::vector<RecordRef<TankItemInfo>> &heroes);
// A hero as he would be at another quality.
int CalculateFightValue(const TankItemInfo &hero, int quality);
// The same for a hero who has only reached a level, such as the opponents that the game itself plays. `extra` adds to
// his properties, written as in the tables: "力量#10".
int RobotFightValue(int tankID, int level, const std::vector<std::string> &extra = {});

// The place in the season's ranking that a number of points gives, by chance where the table names a range.
int GetArenaRankByScore(int score);
// What it costs not to wait: a number of diamonds for each hour that has begun.
int GetResetTimeNeedDiamond(int s);
}
