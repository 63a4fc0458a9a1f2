#include "server/Account.h"

#include "config/AwardList.h"
#include "config/Currencies.h"
#include "config/Levels.h"
#include "engine/Text.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/gs_mail.h"
#include "server/Activities.h"
#include "server/Beginning.h"
#include "server/Board.h"

#include <algorithm>

namespace {
using GSProto::AccountAssets;

constexpr int WelcomeMail = 4001, NewLevelsMail = 4002; // rows of the table "Mail"
constexpr int SecondsOfMail = 30 * 24 * 3600;

// Where the store keeps the highest level that the game had at the player's last sign-in, and the value for accounts
// that are older than this entry.
constexpr std::string_view LastLevel = "last level";
constexpr int FirstLastLevel = 40;

// Updates a remaining time. It is stored as the seconds that were left at some moment; this moves the moment to now.
template <class Moment>
void Elapse(std::int32_t &left, Moment &since, std::uint32_t now)
{
	// A clock that was set back meanwhile makes nobody wait longer.
	const std::int64_t passed = std::max<std::int64_t>(0, std::int64_t(now) - std::uint32_t(since));
	left = std::max<std::int64_t>(0, left - passed);
	since = Moment(now);
}

// Calls Elapse for what the player owns for a time, but not while the clock is behind: otherwise he would lose time
// when the clock is put right.
template <class Moment>
void Age(std::int32_t &left, Moment &since, std::uint32_t now)
{
	if (now >= std::uint32_t(since))
		Elapse(left, since, now);
}

void DropWhatHasEnded(AccountAssets &assets, std::uint32_t now)
{
	std::erase_if(assets.szItemList, [now](const auto &item) {
		if (item->iLeftTime == 0)
			return false;
		Age(item->iLeftTime, item->iCreateTime, now);
		return item->iLeftTime == 0;
	});
	Age(assets.iTokenChestLeftTime, assets.iTokenChestBeginTime, now);
	assets.bTokenChestEnable = assets.iTokenChestLeftTime > 0; // the month card
}

// Forgets the purchases of earlier days, as the shop's limits are for one day. A purchase after which the player has to
// wait is kept until he may buy again.
void DropOldPurchases(AccountAssets &assets, const Request &request)
{
	const std::uint32_t now = request.now / 1000;
	const bool isNewDay = request.DayOf(std::uint32_t(assets.iShopedItemListLastTime)) != request.Today();
	assets.iShopedItemListLastTime = std::int32_t(now);
	std::erase_if(assets.szShopedItemList, [&](const auto &purchase) {
		Elapse(purchase->iLeftTime, purchase->iCreateTime, now);
		return isNewDay && purchase->iLeftTime == 0;
	});
}

GSProto::ItemInfo *FindInBag(AccountAssets &assets, int item)
{
	for (auto &entry : assets.szItemList)
		if (entry->iItemID == item)
			return &*entry;
	return nullptr;
}

void SendMail(Request &request, const std::string &name, int text, std::string_view presents)
{
	GSProto::MailUnit mail{
		.strMailUUID = name, .iMailId = text, .iSendSec = request.now / 1000, .iRemaindSec = SecondsOfMail};
	for (const GSProto::AwardUnit &present : ReadAwardUnits(presents))
		mail.szAttachment.emplace_back(present);
	auto box = request.Load<GSProto::CMD_MAIL_LIST_SC>();
	box.mailList.push_back(mail);
	request.Save(box);
}

void KeepLastLevel(Request &request)
{
	request.store.Write(request.account, LastLevel, std::to_string(request.data.levels.mSzDataList.size()));
}
}

bool AccountExists(const Request &request, std::string_view account)
{
	return request.store.Read(account, GSProto::AccountProfile::Info().name) && HasItsGarden(request, account);
}

void MakeAccount(Request &request)
{
	GSProto::AccountProfile profile;
	profile.strName = "PLAYER1";
	profile.iHeadId = 1;
	request.Save(profile);

	GSProto::AccountSegment progress;
	progress.iSegment = 1;
	request.Save(progress);

	AccountAssets assets;
	assets.iGold = 500;
	assets.iDiamond = 20;
	assets.iCostIron = 100; // energy
	assets.iMaxSprite = 5;  // room for workers
	assets.playerAction.Make();
	request.Save(assets);
	BeginActivities(request); // the result is not needed: a new client has no counters to reset
	SendMail(request, "welcome", WelcomeMail, "2#1007#50#2#1051#3"); // gold and magic wands
	KeepLastLevel(request);
	BeginLater(request);
}

void SendRewardsOfNewLevels(Request &request)
{
	const int last = TryReadInt(request.store.Read(request.account, LastLevel).value_or("")).value_or(FirstLastLevel);
	const auto &levels = request.data.levels.mSzDataList;
	const int reached = LevelOf(levels, request.Load<AccountAssets>().iArenaMoney, &QVGame::ExpItem::mPlayerExp);
	std::string presents;
	for (const auto &level : levels)
		if (level->mID > last && level->mID <= reached && !level->mUpgradeReward.empty())
			presents += (presents.empty() ? "" : "#") + level->mUpgradeReward;
	if (!presents.empty())
		SendMail(request, "levels above " + std::to_string(last), NewLevelsMail, presents);
	KeepLastLevel(request);
}

AccountAssets CurrentAssets(const Request &request)
{
	auto assets = request.Load<AccountAssets>();
	assets.iNow = std::uint32_t(request.now / 1000);
	assets.iTimeZone = TimeZone(assets.iNow);
	DropWhatHasEnded(assets, assets.iNow);
	DropOldPurchases(assets, request);
	TellActivities(request, assets);
	return assets;
}

void PushAssets(Request &request, const AccountAssets &assets)
{
	request.Save(assets);
	request.Push(GSProto::CMD_PUSH_ASSERT, &GSProto::SCMessage::scPushAsset).updateAssets = assets;
}

bool Add(std::int32_t &counter, std::int64_t amount)
{
	const std::int64_t wanted = counter + amount;
	counter = std::int32_t(std::clamp<std::int64_t>(wanted, 0, 1'000'000'000));
	return counter == wanted;
}

void Give(AccountAssets &assets, std::string_view awards)
{
	for (const Award &award : ReadAwardList(awards))
		if (IsDiamonds(award))
			Add(assets.iDiamond, award.value);
		else if (award.type == GSProto::enAwardType_Item && BelongsInBag(award.id))
			AddToBag(assets, award.id, award.value);
}

bool BelongsInBag(int item)
{
	return item != CounterItem::Workers && !Currency::OfItem(item);
}

void AddToBag(AccountAssets &assets, int item, int count)
{
	GSProto::ItemInfo *known = FindInBag(assets, item);
	if (!known)
		known = &*assets.szItemList.emplace_back(GSProto::ItemInfo{.iItemID = item});
	Add(known->iCount, count);
}

void AddToBagFor(AccountAssets &assets, int item, int seconds)
{
	if (!FindInBag(assets, item))
		AddToBag(assets, item, 1);
	GSProto::ItemInfo &entry = *FindInBag(assets, item);
	Add(entry.iLeftTime, seconds);
	entry.iCreateTime = assets.iNow;
}

bool TakeFromBag(AccountAssets &assets, int item, int count)
{
	GSProto::ItemInfo *known = FindInBag(assets, item);
	if (!known || count < 1 || known->iCount < count)
		return false;
	known->iCount -= count;
	std::erase_if(assets.szItemList, [](const auto &entry) { return entry->iCount == 0; });
	return true;
}
