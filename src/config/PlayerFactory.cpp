#include "config/PlayerFactory.h"

#include "core/GameManager.h"
#include "engine/Text.h"
#include "model/Actor.h"

#include <algorithm>
#include <cmath>

namespace {
using ExpItem = QVGame::ExpItem;
using Bracket = QVGame::TimeToDiamondItem;

constexpr int hiddenPortrait = 10000;

int LevelOf(const std::vector<RecordRef<ExpItem>> &levels, int total, int ExpItem::*needed)
{
	std::int64_t sum = 0;
	for (const auto &level : levels) {
		sum += (*level).*needed;
		if (sum > total)
			return level->mID;
	}
	return levels.empty() ? 0 : levels.back()->mID;
}

int BeginOf(int level, const std::vector<RecordRef<ExpItem>> &levels, int ExpItem::*needed)
{
	int total = 0;
	for (const auto &item : levels)
		if (item->mID >= 1 && item->mID < level)
			total += (*item).*needed;
	return total;
}

// For each started minute of whole minutes. A price that is no number counts as nothing.
int PriceByMinute(const std::string &unitCost, int seconds)
{
	const float unit = float(TryReadDecimal(unitCost).value_or(0));
	return int(PlayerFactory::Round(unit * float(seconds / 60), 0));
}

// Waits beyond the longest bracket cost as many times that bracket as fit in, and then the rest.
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

int PlayerFactory::GetMaxEnergy()
{
	Ref<Actor> player = GameManager::GetInstance().mActor;
	if (!player || !player->mPlayInfoData)
		return 0;
	const auto &level = GetInstance().GetExpItem(player->mPlayInfoData->mPlayerLevel);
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

bool PlayerFactory::IsOneStarAchievementItem(int iAchievementID) const
{
	const auto &item = GetAchievementItem(iAchievementID);
	if (!item)
		return true;
	return std::ranges::count_if(mAchievementItemDic.Rows(),
			   [&](const auto &other) { return other->mAchievementType == item->mAchievementType; }) < 2;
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
