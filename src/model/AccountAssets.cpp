// Applies the server's record of everything that the player holds (AccountAssets, "the account"). The server sends it
// with every answer that changes it, and whoever receives one passes it to TankSystem::RefreshTankSystem.

#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/ShopItemInfo.h"
#include "config/TextOf.h"
#include "core/BoundedInt.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "core/TimeManager.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "model/ActivityManager.h"
#include "model/ActivityTrack.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/PlayerNotes.h"
#include "model/TankSystem.h"
#include "records/gs_economy.h"

#include <algorithm>

using GSProto::AccountAssets;

namespace {
constexpr char SmithTimer[] = "smith";

// Copies one number or list of the account into the profile.
template <auto Figure, auto Target>
void Take(const AccountAssets &assets, PlayInfoData &profile)
{
	profile.*Target = assets.*Figure;
}

// Hands all counters to BoardCounters, which ignores most of them once it knows their values.
void TakeCounters(const AccountAssets &assets, PlayInfoData &)
{
	for (const Currency &currency : Currency::All())
		BoardCounters::GetInstance().SetFromServer(currency.counter, assets.*currency.account);
}

// Sets the level once after each login, from the experience. From then on the home screen raises and celebrates it, and
// LevelRewards gives what comes with it.
void TakeLevel(const AccountAssets &assets, PlayInfoData &profile)
{
	const BoardCounters &counters = BoardCounters::GetInstance();
	if (profile.mPlayerLevel == 0)
		profile.mPlayerLevel = PlayerFactory::GetInstance().GetLevelByTotal(
			counters.IsKnown(eP_Exp) ? counters.Get(eP_Exp) : assets.iArenaMoney);
}

void StartTokenChestTimer(const AccountAssets &assets, PlayInfoData &)
{
	if (assets.iTokenChestLeftTime > 0)
		TimeManager::Register(TimeEventDef::Event_TokenLeftTime, assets.iTokenChestLeftTime);
}

// Starts the countdown for the smith's current work.
void StartSmithTimer(const RecordRef<GSProto::stPlayerAction> &smith)
{
	const auto tell = [smith](const std::string &, double left) { smith->iComposeEquipmentLeft = int(left); };
	if (smith->iComposeEquipmentLeft > 0)
		TimeManager::Register(SmithTimer, smith->iComposeEquipmentLeft, tell, tell);
}

// Resets the counters of an activity at the start of a new round. The server announces a round only once, and that
// message may get lost; so the first account of a new round replaces the counters of the last one.
void BeginRounds(const AccountAssets &assets)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	for (const auto &activity : assets.playerAction->lstActivity) {
		if (activity->iLeftTime <= 0 || !ActivityManager::GetInstance().GetActivityState(activity->iID))
			continue; // the activity is over, or belongs to a newer version of the game
		const ePropId counter = ExpCounterOf(activity->iID);
		const std::string note = "round of counter " + ToText(int(counter));
		const bool isFirst = PlayerNotes::GetNumber(note) == 0;
		const int experience = assets.*Currency::Of(counter)->account;
		if (!IsNewRound(note, activity->iLeftTime) || (isFirst && counters.Get(counter) > experience))
			continue; // earlier versions kept no note, and the player may have gone on without a connection
		counters.Set(counter, experience);
		if (counter == eP_ActivityInstanceExp)
			counters.Set(eP_ActivityInstanceEnergy, assets.iActivityInstanceEnergy);
	}
}

void TakeActivities(const AccountAssets &assets, PlayInfoData &profile)
{
	if (!assets.playerAction)
		return;
	BeginRounds(assets);
	ActivityManager::GetInstance().InitActivityState(assets.playerAction->lstActivity);
	ActivityManager::GetInstance().InitScheduleActivityState(assets.playerAction->lstScheduleActivity);
	profile.mBlackSmith = assets.playerAction;
	StartSmithTimer(profile.mBlackSmith);
}

void TakeEveryDayGifts(const AccountAssets &assets, PlayInfoData &profile)
{
	profile.mEveryDayGiftShop.clear();
	if (assets.sEveryDayGift)
		profile.mEveryDayGiftShop = assets.sEveryDayGift->lstShopID;
}

// Counts the chests that are left. Two entries of the unlock order make one chest, and iFlags says whether half are
// done.
void CountLeftChests(const AccountAssets &assets, PlayInfoData &profile)
{
	constexpr int all = 12, half = 6, halfIsDone = 4;
	const std::string next = assets.szChestList.empty() ? "" : ToText(assets.szChestList[0]->iChestId);
	const auto order = Split(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_BOX_UNLOCKORDER), '#');
	const int place = std::ranges::find(order, next) - order.begin();
	if (place < int(order.size()))
		profile.mLeftChestNum = all - place / 2 - (assets.iFlags & halfIsDone ? half : 0);
}

void SetTimeZone(const AccountAssets &assets, PlayInfoData &)
{
	ServerClock::m_TimeZone = assets.iTimeZone;
}

void StartLuckyGuyTimer(const AccountAssets &assets, PlayInfoData &)
{
	const std::string offer = PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_LUCKY_GUY_SHOPID);
	const std::optional<int> id = TryReadInt(offer);
	if (!id) {
		LogWarning("the lucky offer's number is none: '" + offer + "'");
		return;
	}
	for (const auto &bought : assets.szShopedItemList)
		if (bought->iProductID == *id) {
			TimeManager::Register(TimeEventDef::Event_HealthyExpireTime, bought->iLeftTime);
			return;
		}
}

using A = AccountAssets;
using P = PlayInfoData;
constexpr void (*steps[])(const AccountAssets &, PlayInfoData &) = {
	Take<&A::iGold, &P::mGold>,
	Take<&A::iDiamond, &P::mDiamond>,
	Take<&A::iWater, &P::mUpSkillPotionNum>,
	Take<&A::iChip, &P::mPieces>,
	Take<&A::iOnlineChestLeftTime, &P::mFreeChestTime>,
	Take<&A::iDoublerGoldTotal, &P::mDoublerGoldTotal>,
	Take<&A::iDoublerGoldMax, &P::mDoublerGoldMax>,
	Take<&A::bIsGetNewPlayerGiftBag, &P::bIsGetNewPlayerGiftBag>,
	Take<&A::iOpenChestCount, &P::mOpenChestCount>,
	Take<&A::iCostIron, &P::mIron>,
	Take<&A::iCostSource, &P::mSource>,
	Take<&A::iMedalCount, &P::mMedalCount>,
	Take<&A::iMedalCountFirstWin, &P::mMedalCountFirstWin>,
	Take<&A::szChestList, &P::mChestList>,
	Take<&A::iTaskActivity, &P::mTaskActivity>,
	Take<&A::iTaskActivityAwardProgress, &P::mTaskActivityAwardProgress>,
	Take<&A::iMaxIron, &P::mIronMax>,
	Take<&A::iMaxGold, &P::mGoldMax>,
	// Must come before TakeCounters, which adds experience gained before the account arrived. If that reaches a new
	// level, the home screen still has to celebrate it.
	TakeLevel,
	TakeCounters,
	Take<&A::iArenaMoney, &P::mArenaMoney>,
	Take<&A::iMazeMoney, &P::mMazeMoney>,
	Take<&A::iUnionMoney, &P::mUnionMoney>,
	Take<&A::iExoticMoney, &P::mForeignMoney>,
	Take<&A::specialShopData, &P::specialShopData>,
	Take<&A::szShopedItemList, &P::mShopItemList>,
	Take<&A::vecGiftBagItem, &P::mStoreItemList>,
	TakeEveryDayGifts,
	Take<&A::lstTankResonate, &P::mTankResonateList>,
	Take<&A::iCostMoneyCount, &P::mCostMoneyCount>,
	Take<&A::bTokenChestEnable, &P::mTokenChestEnable>,
	Take<&A::iTokenChestLeftTime, &P::mTokenChestLeftTime>,
	StartTokenChestTimer,
	Take<&A::iMaxTank, &P::mHeroBagNum>,
	Take<&A::iMaxSprite, &P::mTuvoBagNum>,
	TakeActivities,
	CountLeftChests,
	Take<&A::iArenaCount, &P::mArenaCount>,
	SetTimeZone,
	StartLuckyGuyTimer,
};

bool IsEquipment(int item)
{
	return item >= 3000 && item <= 3999;
}

void DescribeEquipment(ShopItemInfo &row, const GSProto::ItemInfo &item)
{
	row.mEnShopType = GSProto::enShopItemType_Equip;
	const auto &equipment = ItemFactory::GetInstance().GetEquipItemByID(row.mID);
	if (!equipment)
		return;
	row.mName = TextOf(equipment->mEquipNameLoc);
	row.mTextureIcon = equipment->mUIArtID;
	row.iLevel = BoundedInt(item.iLevel - 1.0);
	row.iLevelExp = item.iLevelEXP;
	row.mForge = equipment->mExp;
	row.iQuilty = equipment->mEquipQuilty;
}

void DescribeItem(ShopItemInfo &row)
{
	row.mEnShopType = GSProto::enShopItemType_Item;
	const auto &item = ItemFactory::GetInstance().GetItem(row.mID);
	if (!item)
		return;
	row.mName = TextOf(item->mNameLocID);
	row.mTextureIcon = item->mUIArtID;
	row.mMoney = ToText(item->mGoldPrice);
	row.iQuilty = item->mQuility;
	row.mDes = TextOf(item->mItemDesLocID);
}

std::vector<RecordRef<ShopItemInfo>> BagRows(const std::vector<RecordRef<GSProto::ItemInfo>> &items)
{
	std::vector<RecordRef<ShopItemInfo>> rows;
	for (std::size_t place = 0; place < items.size(); place++) {
		const GSProto::ItemInfo &item = *items[place];
		ShopItemInfo row{.mUUID = int(place << 16) | item.iItemID,
			.mID = item.iItemID,
			.mOwnCount = item.iCount,
			.mLeftTime = item.iLeftTime,
			.mEndTime = item.iLeftTime > 0 ? ServerClock::GetServerTimeS() + item.iLeftTime : 0};
		if (IsEquipment(row.mID))
			DescribeEquipment(row, item);
		else
			DescribeItem(row);
		rows.emplace_back(std::move(row));
	}
	return rows;
}
}

void TankSystem::RefreshTankSystem(const RecordRef<AccountAssets> &assets)
{
	Ref<TankSystem> self = OwnSystem<TankSystem>();
	if (self && assets)
		self->Refresh(*assets);
}

// The timers belong to the player whose data is released. The next player's account starts them again.
void TankSystem::Release()
{
	for (const char *timer : {TimeEventDef::Event_TokenLeftTime, TimeEventDef::Event_HealthyExpireTime, SmithTimer})
		TimeManager::GetInstance().Remove(timer);
	EntitySubSystem::Release();
}

void TankSystem::Refresh(const AccountAssets &assets)
{
	Ledger::GetInstance().HearAssets(assets);
	SetCurrentTankID(assets.iCurrentTank);
	OwnSystem<BagSystem>()->SetBagContiner(BagRows(assets.szItemList));
	auto &events = GlobalEventManager::GetInstance();
	events.SetEvent(EVENT_GLOBAL_CMD_SELL_BAGITEM_FINISH);

	Ref<OwnPlayer> player = OwnPlayer::Get();
	if (RecordRef<PlayInfoData> profile = player->mPlayInfoData) {
		for (auto step : steps)
			step(assets, *profile);
		player->SetPlayInfoData(profile);
	}
	events.SetEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, EventArgs_RefreshProperty{OPER_ADD, assets.iDiamond, assets.iGold,
														assets.iKekedou, assets.iCostIron, assets.iCostSource});
	events.SetEvent(EVENT_GLOBAL_CMD_SELECTTANKCHANGE, EventArgs_SelectTankChange{mCurrentTankID});
	events.SetEvent(EVENT_HERO_REDPOINT);
	SetFightArmies(assets);
}
