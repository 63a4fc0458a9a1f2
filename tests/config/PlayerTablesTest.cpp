#include "config/TableFiles.h"

#include "config/PlayerFactory.h"
#include "core/ServerClock.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "model/PriceOfTime.h"

namespace {
const PlayerFactory &Players()
{
	return PlayerFactory::GetInstance();
}
}

class PlayerTables : public TableFiles {};

TEST_F(PlayerTables, ExperienceGivesTheLevel)
{
	EXPECT_EQ(Players().GetLevelByTotal(10), 0);
	for (int level : {1, 2, 3})
		Add<QVGame::Exp>({.mID = level, .mPlayerExp = level * 100, .mEnergyMax = level * 10, .mInstanceExp = 5});
	Load();
	for (auto [total, level] : {std::pair(0, 1), {99, 1}, {100, 2}, {299, 2}, {300, 3}, {599, 3}, {600, 3}})
		EXPECT_EQ(Players().GetLevelByTotal(total), level) << total;
	for (auto [level, total] : {std::pair(0, 0), {1, 0}, {2, 100}, {3, 300}, {99, 600}})
		EXPECT_EQ(Players().GetTotalExpByCurLevel(level), total) << level;
	EXPECT_EQ(Players().GetInstanceLevelByTotalExp(7), 2);
	EXPECT_EQ(Players().GetInstanceTotalExpByCurLevel(3), 10);
	EXPECT_EQ(Players().GetLevelAndLastTotalExpByTotalExp(299).begin, 100);
	EXPECT_EQ(Players().GetMaxExpItem()->mID, 3);
	EXPECT_EQ(Players().GetMaxEnergy(0), 0) << "nobody has signed in";
	EXPECT_EQ(Players().GetMaxEnergy(2), 20);
}

TEST_F(PlayerTables, AWaitCostsByItsLength)
{
	using Row = QVGame::TimeToDiamondItem;
	Add<QVGame::TimeToDiamond>(Row{.mTime1 = 601, .mTime2 = 3600, .mUnitCost = "0.4", .mGoldUnitCost = "2"});
	Add<QVGame::TimeToDiamond>(Row{.mTime1 = 61, .mTime2 = 600, .mUnitCost = "0.5", .mGoldUnitCost = "cheap"});
	Add<QVGame::TimeToDiamond>(Row{.mTime1 = 0, .mTime2 = 60, .mCost = 1, .mGoldCost = 7});
	Add<QVGame::Item>({.mID = 1007, .mSmallArtID = "coin"});
	Load();
	for (auto [seconds, price] : {std::pair(30, 1), {300, 3}, {650, 4}, {3601, 25}, {7200, 49}, {-5, 0}})
		EXPECT_EQ(Players().TimeToDiamond(seconds), price) << seconds;
	EXPECT_EQ(Players().TimeToGold(300), 0) << "a price that is no number counts as none";

	EXPECT_EQ(PriceOfTime::Of(30).currency, 2);
	// On the second Wednesday of every four weeks, waits can be ended for gold.
	GameManager::GetInstance().CreateActorFromNet();
	OwnProfile()->mPlayerLevel = 6;
	ServerClock::m_ServerTimeMS = 1'652'270'400'000;
	const PriceOfTime cost = PriceOfTime::Of(30);
	EXPECT_EQ(cost.currency, 1);
	EXPECT_EQ(cost.picture, "coin");
	EXPECT_EQ(cost.cost, 7);
}

TEST_F(PlayerTables, BracketsThatEndAtOnceAreNoReasonToStop)
{
	Add<QVGame::TimeToDiamond>({.mUnitCost = "1"});
	Load();
	EXPECT_EQ(Players().TimeToDiamond(500), 0);
}

TEST_F(PlayerTables, RoundingGoesUp)
{
	const std::pair<double, double> cases[] = {{0, 0}, {1, 2}, {2, 2}, {2.3, 3}, {2.5, 3}, {3, 4}, {-1.2, -2}};
	for (auto [value, rounded] : cases)
		EXPECT_EQ(PlayerFactory::Round(value, 0), rounded) << value;
	EXPECT_DOUBLE_EQ(PlayerFactory::Round(0.123, 2), 0.13);
}

TEST_F(PlayerTables, SeasonPointsGiveTheirLevel)
{
	EXPECT_EQ(Players().GetPlayerSeasonPointLevelByNum(50), 1);
	EXPECT_FALSE(Players().GetSeasonPointLevelItemByLevel(1));
	for (auto [level, points] : {std::pair(1, 0), {2, 100}, {3, 300}})
		Add<QVGame::SeasonPointlevel>({.mSeasonPointLevel = level, .mSeasonPointNum = points});
	Load();
	for (auto [points, level] : {std::pair(50, 1), {100, 2}, {299, 2}, {300, 3}, {10000, 3}})
		EXPECT_EQ(Players().GetPlayerSeasonPointLevelByNum(points), level) << points;
	EXPECT_EQ(Players().GetSeasonPointLevelItemByLevel(7)->mSeasonPointLevel, 3);
}

TEST_F(PlayerTables, RanksInARowWithTheSameRewardStandTogether)
{
	using Row = QVGame::SeasonPointlevelItem;
	Add<QVGame::SeasonPointlevel>(Row{.mSeasonPointLevel = 1, .mSeasonReward = "1#1#9", .mSeasonRankNum = "1#1"});
	Add<QVGame::SeasonPointlevel>(Row{.mSeasonPointLevel = 2, .mSeasonReward = "1#1#5", .mSeasonRankNum = "2#10"});
	Add<QVGame::SeasonPointlevel>(Row{.mSeasonPointLevel = 3, .mSeasonReward = "1#1#5", .mSeasonRankNum = "11#50"});
	Load();
	const auto rewards = Players().GetSeasonPointRewardList();
	ASSERT_EQ(rewards.size(), 2u);
	EXPECT_EQ(rewards[1].firstRank, 2);
	EXPECT_EQ(rewards[1].lastRank, 50);
	EXPECT_EQ(Players().GetDayPointRewardList().size(), 1u);
}

TEST_F(PlayerTables, MissingRowsHaveAnswersOfTheirOwn)
{
	Add<QVGame::HeadPortrait>({.mID = 10000});
	Add<QVGame::HeadPortrait>({.mID = 1, .mIcon = "fox"});
	for (auto [id, series] : {std::pair(1, 7), {2, 7}, {3, 8}})
		Add<QVGame::Achievement>({.mAchievementID = id, .mAchievementType = series});
	Load();
	EXPECT_EQ(Players().GetHeadPortraitIcon(0), "wanjia_1");
	EXPECT_EQ(Players().GetHeadPortraitList().size(), 1u);
	EXPECT_FALSE(Players().IsOneStarAchievementItem(1));
	EXPECT_TRUE(Players().IsOneStarAchievementItem(3));
	EXPECT_TRUE(Players().IsOneStarAchievementItem(99));
	EXPECT_EQ(PlayerFactory::GetInstance().GetGlobalValue(1), "");
}
