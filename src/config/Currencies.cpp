#include "config/Currencies.h"

#include "config/enLanguage.h"
#include "core/Distinct.h"
#include "core/enSound.h"
#include "records/gs_shared.h"

#include <algorithm>

using A = GSProto::AccountAssets;

namespace {
constexpr int Kept = Currency::IsUploaded | Currency::StartsUpload;
constexpr int OfSession = Kept | Currency::IsOfSession;
constexpr int ByAward = Currency::ByAward, ByTap = Currency::ByTap, ByBubble = Currency::ByBubble,
			  ByMeal = Currency::ByMeal;

// Some fields of the account are named after currencies of an older game.
constexpr Currency currencies[] = {
	{.counter = eP_Gold,
		.account = &A::iGold,
		.traits = OfSession | ByAward | ByTap | ByBubble,
		.item = CounterItem::Gold,
		.missingText = enLanguage::KEY_JUNXIAN_GROUP1,
		.spendingTask = 152,
		.sound = enSound::KEY_COIN},
	// In lists of awards, the number 12 gives energy and 5 gives experience: servers rely on it. But the counter 12 is
	// experience, and the lists show its picture for 12. Only in the rewards of the main tasks, which have a window of
	// their own, does 12 mean experience.
	{.counter = eP_Energy,
		.account = &A::iCostIron,
		.traits = OfSession | ByAward | ByTap | ByBubble,
		.item = CounterItem::Energy,
		.otherAward = 12,
		.sound = enSound::KEY_STRENGTH_UP},
	{.counter = eP_Exp,
		.account = &A::iArenaMoney,
		.traits = OfSession | ByTap | ByBubble,
		.item = CounterItem::Exp,
		.otherAward = 5},
	{.counter = eP_MagicStick,
		.account = &A::iCostSource,
		.traits = OfSession | ByAward | ByTap | ByBubble,
		.item = CounterItem::MagicSticks,
		.itemOfAward = CounterItem::AwardedMagicSticks,
		.missingText = 93135,
		.moreText = 93136,
		.sound = enSound::KEY_MAGIC},
	{eP_BuildActivityExp, &A::iUnionMoney, OfSession | ByBubble},
	{eP_ChestActivityExp, &A::iExoticMoney, OfSession | ByBubble},
	{eP_InstanceExp, &A::iInstanceExp, OfSession | ByTap | ByBubble, CounterItem::InstanceExp},
	{eP_InstanceTask, &A::iInstanceTask, OfSession | ByTap | ByBubble, CounterItem::InstanceTask},
	{eP_FenrodCount, &A::iFenrodCount, Kept},
	{eP_MagicStickCount, &A::iMagicStickCount, Kept},
	{eP_OrderMadeCount, &A::iOrderMadeCount, Kept},
	{eP_MissionCompletedCount, &A::iMissionCompletedCount, Kept},
	{eP_TotalTimeInApp, &A::iTotalTimeInApp, Currency::IsUploaded},
	{eP_DDNAEventSequenceId, &A::iDDNAEventSequenceId, Currency::IsUploaded}, // see garden/Visits.h
	{eP_ActivityInstanceExp, &A::iActivityInstanceExp, OfSession},
	{.counter = eP_ActivityInstanceEnergy,
		.account = &A::iActivityInstanceEnergy,
		.traits = OfSession | ByAward | ByTap,
		.item = CounterItem::ActivityEnergy,
		.sound = enSound::KEY_STRENGTH_UP},
	{eP_GoldLifeEarned, &A::iGoldLifeEarned, Currency::IsUploaded},
	{eP_DiamondLifeEarned, &A::iDiamondLifeEarned, Currency::IsUploaded},
	{.counter = eP_Conch,
		.account = &A::iConch,
		.traits = OfSession | ByAward | ByTap | ByMeal,
		.item = CounterItem::Conch,
		.missingText = enLanguage::KEY_STR_2283,
		.moreText = 2286,
		.sound = enSound::KEY_SPECIAL_COIN},
	{.counter = eP_Clover,
		.account = &A::iClover,
		.traits = OfSession | ByAward | ByTap | ByMeal,
		.item = CounterItem::Clover,
		.missingText = enLanguage::KEY_STR_2284,
		.moreText = 2287,
		.sound = enSound::KEY_SPECIAL_COIN},
	{.counter = eP_Flower,
		.account = &A::iFlower,
		.traits = OfSession | ByAward | ByTap | ByMeal,
		.item = CounterItem::Flower,
		.missingText = enLanguage::KEY_STR_2285,
		.moreText = 2288,
		.sound = enSound::KEY_SPECIAL_COIN},
	{.counter = eP_Diamond,
		.account = &A::iDiamond,
		.traits = Currency::IsOfSession | Currency::IsServers | ByAward,
		.item = CounterItem::Diamonds,
		.missingText = enLanguage::KEY_STR_750,
		.spendingTask = 158,
		.sound = enSound::KEY_GEM},
};

static_assert(AreDistinct(currencies,
				  [](const Currency &one, const Currency &other) {
					  return one.counter == other.counter || one.account == other.account ||
							 (one.item != 0 && one.item == other.item);
				  }),
	"each currency has a counter, a field of the account and an item of its own");
}

std::span<const Currency> Currency::All()
{
	return currencies;
}

const Currency *Currency::Of(int counter)
{
	const auto place = std::ranges::find(currencies, counter, &Currency::counter);
	return place == std::end(currencies) ? nullptr : place;
}

const Currency *Currency::OfItem(int item)
{
	const auto place = std::ranges::find(currencies, item, &Currency::item);
	return item == 0 || place == std::end(currencies) ? nullptr : place;
}
