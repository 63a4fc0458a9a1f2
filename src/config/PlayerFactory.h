#pragma once

#include "config/TableOwner.h"
#include "config/enGlobal.h"
#include "records/qv_battle.h"
#include "records/qv_board.h"
#include "records/qv_progress.h"
#include "records/qv_unused_award.h"

// The tables about players: their levels and energy, achievements, portraits, what opens at which level, the numbers by
// which the game is tuned (enGlobal), and the price of skipping a wait.
class PlayerFactory : public TableOwner<PlayerFactory> {
public:
	void Initlize();

	// Returns the text of a key of enGlobal, whose meaning only the caller knows; empty when there is none.
	std::string GetGlobalValue(int iID) const;
	const RecordRef<QVGame::GlobalItem> &GetGlobalItem(int iID) const { return mGlobalItemDic.Find(iID); }

	// Returns the price of an amount of something in diamonds. The key of enGlobal says how much one diamond buys; when
	// it has no such number, the price is 0.
	int DiamondsFor(int amount, int key) const;

	// Return the price of skipping some seconds, in diamonds or in gold.
	int TimeToDiamond(int iTime) const;
	int TimeToGold(int iTime) const;
	// Rounds up to x decimal places. A value that needs no rounding stays if its last digit is even; an odd
	// one goes up by one.
	static double Round(double v, int x);

	// Levels start at 1, and each takes some experience. The instance map has its own levels and experience.
	int GetLevelByTotal(int iExp) const;
	int GetInstanceLevelByTotalExp(int iExp) const;
	// Return the total experience at which a level begins.
	int GetTotalExpByCurLevel(int iLevel) const;
	int GetInstanceTotalExpByCurLevel(int iLevel) const;
	int GetTotalExpByLevelAndCurExp(int iLevel, int iExp) const { return GetTotalExpByCurLevel(iLevel) + iExp; }
	int GetTotalInstanceExpByLevelAndCurExp(int iLevel, int iExp) const
	{
		return GetInstanceTotalExpByCurLevel(iLevel) + iExp;
	}
	struct LevelAndBegin {
		int level;
		int begin; // the total experience at which the level begins
	};
	LevelAndBegin GetLevelAndLastTotalExpByTotalExp(int iExp) const;
	LevelAndBegin GetInstanceLevelAndLastTotalExpByTotalExp(int iExp) const;
	const RecordRef<QVGame::ExpItem> &GetExpItem(int iID) const { return mExpItemDic.Find(iID); }
	const RecordRef<QVGame::ExpItem> &GetMaxExpItem() const;
	// Returns the next level that opens a new function.
	const RecordRef<QVGame::ExpItem> &GetNextUnlockFuncitonExpItem(int iLevel) const;
	// Return the most energy that a player can have, by his level on the home map, and on the activity maps.
	int GetMaxEnergy(int iLevel) const;
	static int GetActivityMapMaxEnergy() { return 80; }

	std::string GetHeadPortraitIcon(int HeadPortraitID) const;
	// Returns the portraits that a player can choose.
	std::vector<RecordRef<QVGame::HeadPortraitItem>> GetHeadPortraitList() const;

	const RecordRef<QVGame::AchievementItem> &GetAchievementItem(int iAchievementID) const
	{
		return mAchievementItemDic.Find(iAchievementID);
	}
	const std::vector<RecordRef<QVGame::AchievementItem>> &GetAchievementItemList() const
	{
		return mAchievementItemDic.Rows();
	}
	// Return all achievements of a series (mAchievementType), and all of a kind.
	std::vector<RecordRef<QVGame::AchievementItem>> GetAchievementItemBySeries(int series) const;
	std::vector<RecordRef<QVGame::AchievementItem>> GetAchievementItemByType(int kind) const;
	// Returns whether an achievement stands alone, not in a series.
	bool IsOneStarAchievementItem(int iAchievementID) const;
	const RecordRef<QVGame::SevenDayAwardItem> &GetSevenDayAwardItem(int iDayID) const
	{
		return mSevenDayAwardItemDic.Find(iDayID);
	}
	const RecordRef<QVGame::FunctionOpenItem> &GetFunctionOpenItem(int id) const
	{
		return mFunctionOpenItemDic.Find(id);
	}
	const RecordRef<QVGame::ElementIconItem> &GetBlockItem(int iID) const { return mBlockDic.Find(iID); }

	// Returns a level of a season by its number; the last level when the table lacks the number.
	const RecordRef<QVGame::SeasonPointlevelItem> &GetSeasonPointLevelItemByLevel(int iLevel) const;
	// Returns the first row, in the table's order, whose points the score reaches.
	const RecordRef<QVGame::SeasonPointlevelItem> &GetSeasonPointLevelItemByScore(int iScore) const;
	// Returns the highest level that the points reach.
	const RecordRef<QVGame::SeasonPointlevelItem> &GetSeasonPointLevelItemByTotalCupNum(int iTotalNum) const;
	int GetPlayerSeasonPointLevelByNum(int iNum) const;
	const std::vector<RecordRef<QVGame::SeasonPointlevelItem>> &GetSeasonPointItemList() const
	{
		return mSeasonPointlevelDic.Rows();
	}
	// The rewards for a place in the season's ranking, at its end and every day. Neighbouring ranks with equal rewards
	// share one entry.
	struct RankReward {
		int firstRank;
		int lastRank;
		std::string awards; // see AwardList
	};
	std::vector<RankReward> GetSeasonPointRewardList() const;
	std::vector<RankReward> GetDayPointRewardList() const;
	// Returns the first level of a day that needs at least iScore points.
	const RecordRef<QVGame::DayPointlevelItem> &GetDayPointLevelItemByScore(int iScore) const;
	const std::vector<RecordRef<QVGame::DayPointlevelItem>> &GetDayPointItemList() const
	{
		return mDayPointlevelDic.Rows();
	}

	// Tables of the battle modes.
	const std::vector<RecordRef<QVGame::GameEntryItem>> &GetGameEntryItemList() const
	{
		return mGameEntryItemDic.Rows();
	}
	const RecordRef<QVGame::GameEntryItem> &GetGameEntryByID(int id) const { return mGameEntryItemDic.Find(id); }
	const RecordRef<QVGame::FightExpItem> &GetFightExpItem(int id) const { return mFightExpItemDic.Find(id); }
	const RecordRef<QVGame::GameColumnItem> &GetGameColumnItem(int id) const { return mGameColumnItemDic.Find(id); }
	const RecordRef<QVGame::MapItem> &GetMapItem(int id) const { return mMapItemDic.Find(id); }
	const RecordRef<QVGame::ModelItem> &GetModelItem(int id) const { return mModelItemDic.Find(id); }
	const RecordRef<QVGame::Model_EventItem> &GetModelEventItemByID(int id) const { return mModelEventDic.Find(id); }
	const RecordRef<QVGame::ruleItem> &GetRuleItem(int id) const { return mRuleItemDic.Find(id); }

	// There is no table of provinces: players are not asked where they live.
	static RecordRef<QVGame::ProvinceItem> GetProvinceItem(int) { return {}; }
	static std::string GetProvinceCNByEN(std::string_view) { return ""; }

private:
	ConfigTable<QVGame::Global> mGlobalItemDic;
	ConfigTable<QVGame::HeadPortrait> mHeadPortraitItemDic;
	ConfigTable<QVGame::Achievement, &QVGame::AchievementItem::mAchievementID> mAchievementItemDic;
	ConfigTable<QVGame::SevenDayAward, &QVGame::SevenDayAwardItem::mDayID> mSevenDayAwardItemDic;
	ConfigTable<QVGame::Exp> mExpItemDic;
	ConfigTable<QVGame::FightExp> mFightExpItemDic;
	ConfigTable<QVGame::FunctionOpen> mFunctionOpenItemDic;
	ConfigTable<QVGame::GameColumn> mGameColumnItemDic;
	ConfigTable<QVGame::Map> mMapItemDic;
	ConfigTable<QVGame::Model> mModelItemDic;
	ConfigTable<QVGame::GameEntry> mGameEntryItemDic;
	ConfigTable<QVGame::rule> mRuleItemDic;
	ConfigTable<QVGame::SeasonPointlevel, &QVGame::SeasonPointlevelItem::mSeasonPointLevel> mSeasonPointlevelDic;
	ConfigTable<QVGame::DayPointlevel, &QVGame::DayPointlevelItem::mSeasonPointLevel> mDayPointlevelDic;
	ConfigTable<QVGame::Model_Event> mModelEventDic;
	ConfigTable<QVGame::ElementIcon, &QVGame::ElementIconItem::mBlockID> mBlockDic;
	ConfigTable<QVGame::TimeToDiamond, &QVGame::TimeToDiamondItem::mTime1> mTimeToDiamondDic;
};
