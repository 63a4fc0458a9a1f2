#include "config/TableFiles.h"

#include "config/GameTool.h"
#include "config/Tuvo_Role_Property.h"
#include "config/enGlobal.h"
#include "model/GameManager.h"
#include "model/HeroFigures.h"
#include "model/OwnPlayer.h"
#include "model/TankItemInfo.h"

class HeroFigures : public TableFiles {};

TEST_F(HeroFigures, AreAsStrongAsTheirPropertiesAndSkills)
{
	const std::string always = "a#1#99", later = "a#1#9|b#10#99";
	QVGame::TankItem skilled{.mID = 1};
	skilled.mSuperSkill = skilled.mSkill1 = skilled.mSkill2 = skilled.mNewPassiveSkill1 = always;
	Add<QVGame::Tank>(skilled);
	Add<QVGame::Tank>({.mID = 2, .mSkill1 = later});
	Add<QVGame::Equip>({.mID = 7, .mEquipProperty1 = "物理防御增加值#20"});
	Load();
	EXPECT_EQ(heroFigures::CalculateFightValue({{Tuvo_Role_Property_Hp, 1000}}), 50);
	EXPECT_EQ(
		heroFigures::CalculateFightValue({{Tuvo_Role_Property_Damage, 100}, {Tuvo_Role_Property_Crit, 5000}}), 112);
	const std::map<int, int> strength = {{Tuvo_Role_Property_Armor, 2000}};
	for (auto [id, level, value] :
		{std::tuple(1, 5, 1800), {2, 5, 1200}, {2, 10, 1250}, {2, 100, 1000}, {3, 5, 1000}}) {
		const TankItemInfo hero{.mTankID = id, .iPropLevel = level};
		EXPECT_EQ(heroFigures::CalculateFightValue(strength, &hero), value) << id << " " << level;
	}
	const TankItemInfo hero{.mTankID = 1, .iPropLevel = 5, .mTuvo_Role_Property = strength};
	EXPECT_EQ(heroFigures::CalculateTotleFightValue({hero, hero}), 3600);
	EXPECT_EQ(heroFigures::CalculateTreasureFightValue(hero, 7, 10), 36) << "the skills count on it, too";
}

TEST_F(HeroFigures, OfOpponentsAndOtherQualitiesFollowFromTheTable)
{
	Add<QVGame::Tank>({.mID = 1,
		.mQuilty = 1,
		.mTendency = Tuvo_Role_Tendency_Power,
		.mPower = 10,
		.mArmor = 100,
		.mPowerUp = "1#5"});
	Load();
	// The values follow from this: armour counts half; a point of power gives 40 health, of which 20 are worth one, and
	// a point of damage, which is worth 3/4.
	EXPECT_EQ(heroFigures::RobotFightValue(1, 1), 77);
	EXPECT_EQ(heroFigures::RobotFightValue(1, 5), 88);
	EXPECT_EQ(heroFigures::RobotFightValue(1, 1, {"物理防御增加值#20", "力量#4", "nothing"}), 98);
	EXPECT_EQ(heroFigures::RobotFightValue(2, 1), 0) << "there is no such hero";
	const TankItemInfo hero{.mTankID = 1, .iPropLevel = 5};
	EXPECT_EQ(heroFigures::CalculateFightValue(hero, 2), 132);
	EXPECT_EQ(hero.iCurQuilty, 1);
}

TEST_F(HeroFigures, HaveAPlaceAndPricesByTheTables)
{
	Add<QVGame::SeasonPointlevel>({.mSeasonPointLevel = 1, .mSeasonRankNum = "501#600"});
	Add<QVGame::Global>({.mID = enGlobal::KEY_COST_CRYSTALL, .mValue1 = "5"});
	Load();
	EXPECT_THAT(heroFigures::GetArenaRankByScore(10), testing::AllOf(testing::Ge(501), testing::Le(600)));
	for (auto [seconds, price] : {std::pair(0, 0), {1, 5}, {3600, 5}, {3601, 10}})
		EXPECT_EQ(heroFigures::GetResetTimeNeedDiamond(seconds), price);
	EXPECT_EQ(heroFigures::AddHeroNum(), 0) << "nobody has signed in";
}

TEST_F(HeroFigures, HavePicturesAndNamesOfTheirQuality)
{
	Add<QVGame::QualityLvUp>({.mID = 3, .mQualityHead = 2, .mStarNum = 4, .mBgName = "gold"});
	Add<QVGame::Localization>({.mID = 2, .mLanguage = "en"});
	Add<QVGame::Language>({.mID = 1772, .mValue = "Fine"}, "en");
	Load();
	for (auto [quality, name] : {std::pair(3, "Fine"), {4, "Fine+"}, {0, ""}, {10, ""}})
		EXPECT_EQ(heroFigures::GetQualityName(quality), name);
	EXPECT_EQ(heroFigures::GetHeroQualityBg(3), "bg_item_lv2");
	EXPECT_EQ(heroFigures::GetHeroQualityBg(4), "bg_item_lv1");
	EXPECT_EQ(heroFigures::GetHeroStarNum(3), 4);
	EXPECT_EQ(heroFigures::GetQualityColor(3), GameTool::GetItemQualityColor(2));
	EXPECT_EQ(heroFigures::GetItemQualityDesLoc(2), "Fine");
	for (auto [level, picture] :
		{std::pair(0, "bg_item_lv1"), {10, "bg_item_lv1"}, {11, "bg_item_lv2"}, {99, "bg_item_lv6"}})
		EXPECT_EQ(heroFigures::GetHeroLevelBg(level), picture);
	EXPECT_EQ(heroFigures::GetQualityBgName(4), "");
	EXPECT_TRUE(heroFigures::IsCanAddTuvo()) << "nobody has signed in";
}
