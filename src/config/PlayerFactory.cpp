#include "config/PlayerFactory.h"

#include "config/Levels.h"
#include "config/TableOwnerMaking.h"
#include "engine/Text.h"

#include <algorithm>
#include <cmath>

template class TableOwner<PlayerFactory>;

namespace {
using ExpItem = QVGame::ExpItem;
using Bracket = QVGame::TimeToDiamondItem;

constexpr int hiddenPortrait = 10000;

int BeginOf(int level, const LevelRows &levels, int ExpItem::*needed)
{
	int total = 0;
	for (const auto &item : levels)
		if (item->mID >= 1 && item->mID < level)
			total += (*item).*needed;
	return total;
}

// Returns the price of all whole minutes, rounded up by Round. A unitCost that is no number counts as 0.
int PriceByMinute(const std::string &unitCost, int seconds)
{
	const float unit = float(TryReadDecimal(unitCost).value_or(0));
	return int(PlayerFactory::Round(unit * float(seconds / 60), 0));
}

// Returns the price of a wait. A wait longer than the longest bracket costs that bracket as often as it fits in, plus
// the rest.
int PriceOf(int time, const std::vector<RecordRef<Bracket>> &brackets, int Bracket::*fixed, std::string Bracket::*unit)
{
	int price = 0;
	auto longest =
		std::ranges::max_element(brackets, {}, [](const auto &row) { return std::pair(row->mTime2, -row->mTime1); });
	if (longest != brackets.end() && (*longest)->mTime2 > 0 && (*longest)->mTime2 < time) {
		const int whole = (*longest)->mTime2;
		price = time / whole * PriceByMinute((**longest).*unit, whole);
		time %= whole;
	}
	const Bracket *first = nullptr;
	for (const auto &row : brackets)
		if (row->mTime1 <= time && time <= row->mTime2 && (!first || row->mTime1 < first->mTime1))
			first = &*row;
	if (!first)
		return price;
	return price + (first->*fixed > 0 ? first->*fixed : PriceByMinute(first->*unit, time));
}

std::vector<PlayerFactory::RankReward> RewardsOf(const std::vector<RecordRef<QVGame::SeasonPointlevelItem>> &levels,
	std::string QVGame::SeasonPointlevelItem::*awards)
{
	std::vector<PlayerFactory::RankReward> rewards;
	for (const auto &level : levels) {
		const std::vector<std::string> ranks = Split(level->mSeasonRankNum, '#');
		const int last = TryReadInt(ranks.back()).value_or(0);
		if (rewards.empty() || rewards.back().awards != (*level).*awards)
			rewards.push_back({TryReadInt(ranks.front()).value_or(0), last, (*level).*awards});
		else
			rewards.back().lastRank = last;
	}
	return rewards;
}
}

void PlayerFactory::Initlize()
{
	LoadTables(mGlobalItemDic, mHeadPortraitItemDic, mAchievementItemDic, mSevenDayAwardItemDic, mExpItemDic,
		mFightExpItemDic, mFunctionOpenItemDic, mGameColumnItemDic, mMapItemDic, mModelItemDic, mGameEntryItemDic,
		mRuleItemDic, mSeasonPointlevelDic, mDayPointlevelDic, mModelEventDic, mBlockDic, mTimeToDiamondDic);
}

std::string PlayerFactory::GetGlobalValue(int iID) const
{
	const auto &item = GetGlobalItem(iID);
	return item ? item->mValue1 : "";
}

int PlayerFactory::DiamondsFor(int amount, int key) const
{
	const int forOne = TryReadInt(GetGlobalValue(key)).value_or(0);
	return forOne > 0 ? amount / forOne + (amount % forOne > 0) : 0;
}

int PlayerFactory::TimeToDiamond(int iTime) const
{
	return PriceOf(iTime, mTimeToDiamondDic.Rows(), &Bracket::mCost, &Bracket::mUnitCost);
}

int PlayerFactory::TimeToGold(int iTime) const
{
	return PriceOf(iTime, mTimeToDiamondDic.Rows(), &Bracket::mGoldCost, &Bracket::mGoldUnitCost);
}

double PlayerFactory::Round(double v, int x)
{
	const double scale = std::pow(10, std::max(x, 0));
	return std::copysign(std::nearbyint(std::abs(v) * scale + 0.5) / scale, v);
}

int PlayerFactory::GetLevelByTotal(int iExp) const
{
	return LevelOf(mExpItemDic.Rows(), iExp, &ExpItem::mPlayerExp);
}

int PlayerFactory::GetInstanceLevelByTotalExp(int iExp) const
{
	return LevelOf(mExpItemDic.Rows(), iExp, &ExpItem::mInstanceExp);
}

int PlayerFactory::GetTotalExpByCurLevel(int iLevel) const
{
	return BeginOf(iLevel, mExpItemDic.Rows(), &ExpItem::mPlayerExp);
}

int PlayerFactory::GetInstanceTotalExpByCurLevel(int iLevel) const
{
	return BeginOf(iLevel, mExpItemDic.Rows(), &ExpItem::mInstanceExp);
}

PlayerFactory::LevelAndBegin PlayerFactory::GetLevelAndLastTotalExpByTotalExp(int iExp) const
{
	const int level = GetLevelByTotal(iExp);
	return {level, GetTotalExpByCurLevel(level)};
}

PlayerFactory::LevelAndBegin PlayerFactory::GetInstanceLevelAndLastTotalExpByTotalExp(int iExp) const
{
	const int level = GetInstanceLevelByTotalExp(iExp);
	return {level, GetInstanceTotalExpByCurLevel(level)};
}

const RecordRef<ExpItem> &PlayerFactory::GetMaxExpItem() const
{
	return mExpItemDic.Rows().empty() ? mExpItemDic.None() : mExpItemDic.Rows().back();
}

const RecordRef<ExpItem> &PlayerFactory::GetNextUnlockFuncitonExpItem(int iLevel) const
{
	return mExpItemDic.FindFirst([&](const ExpItem &item) { return item.mID > iLevel && item.mOpenFuncID > 0; });
}

int PlayerFactory::GetMaxEnergy(int iLevel) const
{
	const auto &level = GetExpItem(iLevel);
	return level ? level->mEnergyMax : 0;
}

std::string PlayerFactory::GetHeadPortraitIcon(int HeadPortraitID) const
{
	const auto &item = mHeadPortraitItemDic.Find(HeadPortraitID);
	return item ? item->mIcon : "wanjia_1";
}

std::vector<RecordRef<QVGame::HeadPortraitItem>> PlayerFactory::GetHeadPortraitList() const
{
	auto portraits = mHeadPortraitItemDic.Rows();
	std::erase_if(portraits, [](const auto &portrait) { return portrait->mID == hiddenPortrait; });
	return portraits;
}

std::vector<RecordRef<QVGame::AchievementItem>> PlayerFactory::GetAchievementItemBySeries(int series) const
{
	return mAchievementItemDic.FindAll([&](const auto &item) { return item.mAchievementType == series; });
}

std::vector<RecordRef<QVGame::AchievementItem>> PlayerFactory::GetAchievementItemByType(int kind) const
{
	return mAchievementItemDic.FindAll([&](const auto &item) { return item.mAchievementKind == kind; });
}

bool PlayerFactory::IsOneStarAchievementItem(int iAchievementID) const
{
	const auto &item = GetAchievementItem(iAchievementID);
	return !item || GetAchievementItemBySeries(item->mAchievementType).size() < 2;
}

const RecordRef<QVGame::SeasonPointlevelItem> &PlayerFactory::GetSeasonPointLevelItemByLevel(int iLevel) const
{
	const auto &levels = mSeasonPointlevelDic.Rows();
	const auto &level = mSeasonPointlevelDic.Find(iLevel);
	return level || levels.empty() ? level : levels.back();
}

const RecordRef<QVGame::SeasonPointlevelItem> &PlayerFactory::GetSeasonPointLevelItemByScore(int iScore) const
{
	return mSeasonPointlevelDic.FindFirst([&](const auto &level) { return level.mSeasonPointNum <= iScore; });
}

const RecordRef<QVGame::SeasonPointlevelItem> &PlayerFactory::GetSeasonPointLevelItemByTotalCupNum(int iTotalNum) const
{
	const auto &levels = mSeasonPointlevelDic.Rows();
	if (levels.empty())
		return mSeasonPointlevelDic.None();
	std::size_t reached = 0;
	while (reached + 1 < levels.size() && levels[reached + 1]->mSeasonPointNum <= iTotalNum)
		reached++;
	return levels[reached];
}

int PlayerFactory::GetPlayerSeasonPointLevelByNum(int iNum) const
{
	const auto &level = GetSeasonPointLevelItemByTotalCupNum(iNum);
	return level ? level->mSeasonPointLevel : 1;
}

std::vector<PlayerFactory::RankReward> PlayerFactory::GetSeasonPointRewardList() const
{
	return RewardsOf(GetSeasonPointItemList(), &QVGame::SeasonPointlevelItem::mSeasonReward);
}

std::vector<PlayerFactory::RankReward> PlayerFactory::GetDayPointRewardList() const
{
	return RewardsOf(GetSeasonPointItemList(), &QVGame::SeasonPointlevelItem::mDayReward);
}

const RecordRef<QVGame::DayPointlevelItem> &PlayerFactory::GetDayPointLevelItemByScore(int iScore) const
{
	return mDayPointlevelDic.FindFirst([&](const auto &level) { return level.mSeasonPointNum >= iScore; });
}
