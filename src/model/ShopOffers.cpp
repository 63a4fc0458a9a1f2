// The part of ShopFactory that decides when a pack for real money is shown to the player.

#include "config/GameTool.h"
#include "config/GiftCondition.h"
#include "config/PlayerFactory.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "engine/Text.h"
#include "garden/FoundElements.h"
#include "model/BagSystem.h"
#include "model/PlayInfoData.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

namespace {
// The result of checking one term of a condition: whether the term holds, and whether the filter names a change of the
// term's kind. With such a filter, the term only holds when that change has just made it true.
struct Outcome {
	bool holds = false;
	bool isFiltered = false;
};

Outcome Check(const GiftCondition::Term &term, const GiftFilter &filter)
{
	bool holds = false;
	int wanted = -1;
	switch (term.kind) {
	case GiftCondition::Never:
		break;
	case GiftCondition::Level:
		holds = PlayInfoData::iCurrentLevel() >= term.value;
		wanted = filter.iFiltrateLevel;
		break;
	case GiftCondition::Element:
		holds = !FoundElements::IsElementLocked(term.value);
		wanted = filter.iFiltrateElementID;
		break;
	case GiftCondition::InstanceLevel:
		const int exp = BoardCounters::GetInstance().Get(eP_InstanceExp);
		holds = PlayerFactory::GetInstance().GetInstanceLevelByTotalExp(exp) >= term.value;
		wanted = filter.iFiltrateInstanceLevel;
		break;
	}
	return wanted > 0 ? Outcome{holds && wanted == term.value, true} : Outcome{holds};
}

constexpr char NewPlayerGift[] = "com.kestrolan.fenro.pack33";
constexpr int MagicSticks = 1, Pet = 2; // how a pack is shown

// Opens the window for a pack, as soon as no other window is open.
void Show(const QVGame::StoreItem &row)
{
	if (row.mLimitTimeGift > 0)
		OfferWindow(row.mGiftShowType == Pet ? enFuncName_FenroBuyAnimalGift : enFuncName_FenroBuyNewPlayerGift,
			{row.mID, ShopFactory::GiftLeftTime(row.mID)});
	else if (row.mGiftShowType == MagicSticks)
		OfferWindow(enFuncName_FenroBuyMagicStickGift, {row.mID});
	else
		OfferWindow(enFuncName_FenroBuyLand, {row.mID});
}

// Returns 1 or 2 for packs that are offered each day, from the first such entry of "series#number|series#number"; 0 for
// others.
int SeriesOf(const QVGame::StoreItem &row)
{
	for (const std::string &entry : Split(row.mGiftSeries, '|'))
		if (entry.starts_with("1#") || entry.starts_with("2#"))
			return entry[0] - '0';
	return 0;
}

bool IsFirstLoginToday()
{
	const std::optional<std::int64_t> last = TryReadInt64(PlayerNotes::Get(LocalConstKey::FenroLoginTimeToday));
	const std::int64_t now = ServerClock::GetServerTimeS(), toWall = ServerClock::GetWallTimeS() - now;
	if (last && GameTool::IsSameDay(*last + toWall, now + toWall))
		return false;
	PlayerNotes::Set(LocalConstKey::FenroLoginTimeToday, ToText(now));
	return true;
}
}

bool ShopFactory::CheckCondition(std::string_view strCondition, const GiftFilter &filter)
{
	const GiftCondition condition = ReadGiftCondition(strCondition);
	bool holds = !condition.isAny, isFiltered = filter == GiftFilter();
	for (const GiftCondition::Term &term : condition.terms) {
		const Outcome outcome = Check(term, filter);
		isFiltered |= outcome.isFiltered;
		if (outcome.holds == condition.isAny) {
			holds = condition.isAny;
			break;
		}
	}
	return holds && isFiltered;
}

int ShopFactory::GiftLeftTime(const std::string &strID)
{
	const std::optional<std::int64_t> end = TryReadInt64(PlayerNotes::Get(strID));
	return end ? ServerClock::SecondsUntil(*end) : 0;
}

bool ShopFactory::CheckGiftStoreTime(const std::string &strID)
{
	const RecordRef<QVGame::StoreItem> row = GetInstance().GetStoreItem(strID);
	return !row || row->mLimitTimeGift == 0 || GiftLeftTime(strID) > 0;
}

std::vector<RecordRef<QVGame::StoreItem>> ShopFactory::GetCompleteConditionsStoreGift(const GiftFilter &filter) const
{
	std::vector<RecordRef<QVGame::StoreItem>> rows;
	for (const auto &[id, row] : mStoreItemDic)
		if (!row->mGiftConditions.empty() && CheckCondition(row->mGiftConditions, filter) &&
			!BagSystem::GetBagItemInfo(row->mGameItem))
			rows.push_back(row);
	return rows;
}

void ShopFactory::CheckLevelGift(int iLevel, bool isMain) const
{
	CheckGift(GetCompleteConditionsStoreGift(
		isMain ? GiftFilter{.iFiltrateLevel = iLevel} : GiftFilter{.iFiltrateInstanceLevel = iLevel}));
}

void ShopFactory::CheckNewElementStoreGift(int iElementID) const
{
	CheckGift(GetCompleteConditionsStoreGift({.iFiltrateElementID = iElementID}));
}

void ShopFactory::OfferOfTheDay() const
{
	if (!IsFirstLoginToday())
		return;
	constexpr int everywhere = 2;
	RecordRef<QVGame::StoreItem> offer;
	for (const auto &[id, row] : mStoreItemDic) {
		const int series = SeriesOf(*row);
		if (series == 0 || row->mGiftConditions.empty() || !CheckCondition(row->mGiftConditions) ||
			!CheckGiftStoreTime(row->mID) || BagSystem::GetBagItemInfo(row->mGameItem))
			continue;
		if (row->mID == NewPlayerGift)
			return Show(*row);
		// The first one of the first series comes before the last one of the second.
		const bool isShownHere = row->mGiftShowScene == 0 || row->mGiftShowScene == everywhere;
		if (isShownHere && (!offer || SeriesOf(*offer) != 1))
			offer = row;
	}
	if (offer)
		Show(*offer);
}

void ShopFactory::CheckGift(const std::vector<RecordRef<QVGame::StoreItem>> &storeItemList)
{
	for (const auto &row : storeItemList) {
		const int limit = row->mLimitTimeGift;
		if (limit > 0) {
			if (GiftLeftTime(row->mID) > 0)
				continue; // it is on offer already
			PlayerNotes::Set(row->mID, ToText(ServerClock::GetServerTimeS() + limit));
		}
		Show(*row);
		if (limit > 0 && row->mGiftShowType != Pet)
			GlobalEventManager::GetInstance().SetEvent(EVENT_SHOP_GIFT_RED);
		else
			SetGiftRed(*row);
	}
}

// Shows a red dot on the shop's button: on the home map, on the other maps, or on all.
void ShopFactory::SetGiftRed(const QVGame::StoreItem &row)
{
	const int scene = row.mGiftShowScene;
	if (scene < 0 || scene > 2)
		return;
	if (scene != 1)
		PlayerNotes::Set(LocalConstKey::FenroNewShopGift, "true");
	if (scene != 0)
		PlayerNotes::Set(LocalConstKey::FenroNewInstanceShopGift, "true");
	GlobalEventManager::GetInstance().SetEvent(EVENT_SHOP_GIFT_RED);
}
