#include "model/ServerTraces.h"

#include "config/AwardList.h"
#include "config/DailyTaskFactory.h"
#include "config/PlayerFactory.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "model/PlayerSystem.h"
#include "model/ShopFactory.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_hero.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"

#include <algorithm>
#include <map>

using namespace GSProto;

namespace {
using Counts = std::map<int, int>;

Counts CountsOf(const std::vector<std::int32_t> &pairs)
{
	Counts counts;
	for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
		counts[pairs[i]] += pairs[i + 1];
	return counts;
}

// The expected change of the account's diamonds and of the items in the bag.
struct Change {
	int diamonds = 0;
	Counts items;
};

Change ChangeBy(const std::vector<Award> &moves)
{
	Change change;
	for (const Award &award : moves) {
		if (IsDiamonds(award))
			change.diamonds += award.value;
		else if (award.type == enAwardType_Item)
			change.items[award.id] += award.value;
	}
	return change;
}

// Returns whether all figures have changed as expected. If that is unclear, a payment counts as made, and a gift as not
// given.
bool IsChanged(const Kept::Figures &before, const Kept::Figures &now, const Change &change, bool isGift)
{
	int done = 0, notDone = 0, unclear = 0;
	auto look = [&](int was, int is, int by) {
		if (by != 0)
			(is == was + by ? done : is == was ? notDone : unclear)++;
	};
	look(before.diamonds, now.diamonds, change.diamonds);
	Counts had = CountsOf(before.items), has = CountsOf(now.items);
	for (const auto &[item, by] : change.items)
		look(had[item], has[item], by);
	if (unclear > 0 || (done > 0) == (notDone > 0))
		return !isGift;
	return done > 0;
}

Kept::Figures Before(const Kept::Deal &deal)
{
	return deal.before ? *deal.before : Kept::Figures();
}
Kept::Figures Now(const SCMessage &records)
{
	return FiguresOf(*records.scQueryAssets->assets);
}

std::optional<bool> FindExchange(const CSMessage &request, const Kept::Deal &deal, const SCMessage &records)
{
	const int spent = request.csExchangeThing->iReqID;
	return IsChanged(Before(deal), Now(records), {.diamonds = -spent}, spent < 0);
}
SCMessage ExchangeAnswer(const CSMessage &request, const SCMessage &records)
{
	const CMD_EXCHANGE_SOMETHING_CS &asked = *request.csExchangeThing;
	return {.iCmd = request.iCmd,
		.scExchangeThing = CMD_EXCHANGE_SOMETHING_SC{.iCommand = asked.iCommand,
			.iReqID = asked.iReqID,
			.iGameRule = asked.iGameRule,
			.assets = records.scQueryAssets->assets,
			.iElementID = asked.iElementID,
			.iSeqID = asked.iSeqID}};
}

std::vector<RecordRef<ItemInfo>> ItemsIn(const CMD_ITEMBAG_CS &asked)
{
	std::vector<RecordRef<ItemInfo>> items = asked.lstItemExt;
	if (asked.iItemID > 0)
		items.emplace_back(ItemInfo{.iItemID = asked.iItemID, .iCount = asked.iItemCount});
	return items;
}
std::optional<bool> FindBagUse(const CSMessage &request, const Kept::Deal &deal, const SCMessage &records)
{
	Change change;
	for (const auto &item : ItemsIn(*request.csItemBag))
		change.items[item->iItemID] -= item->iCount;
	return IsChanged(Before(deal), Now(records), change, false);
}
SCMessage BagAnswer(const CSMessage &request, const SCMessage &records)
{
	return {.iCmd = request.iCmd,
		.scItemBag = CMD_ITEMBAG_SC{.iAction = request.csItemBag->iAction,
			.updateAssets = records.scQueryAssets->assets,
			.lstUsedItems = ItemsIn(*request.csItemBag)}};
}

// Returns whether the server has given what an element brings. The deal says what that is; if not, any gain of diamonds
// or items counts.
std::optional<bool> FindAward(const CSMessage &, const Kept::Deal &deal, const SCMessage &records)
{
	const Kept::Figures before = Before(deal), now = Now(records);
	if (const Change change = ChangeBy(ReadAwardList(deal.moves)); change.diamonds != 0 || !change.items.empty())
		return IsChanged(before, now, change, true);
	Counts had = CountsOf(before.items);
	return now.diamonds > before.diamonds ||
		   std::ranges::any_of(CountsOf(now.items), [&](const auto &entry) { return entry.second > had[entry.first]; });
}
SCMessage UseAnswer(const CSMessage &request, const SCMessage &records)
{
	const CMD_USEBLOCKID_CS &asked = *request.csUseblockid;
	return {.iCmd = request.iCmd,
		.scUseblockid = CMD_USEBLOCKID_SC{.iBlockID = asked.iBlockID,
			.updateAssets = records.scQueryAssets->assets,
			.iBlockX = asked.iBlockX,
			.iBlockY = asked.iBlockY}};
}
SCMessage CombineAnswer(const CSMessage &request, const SCMessage &records)
{
	return {.iCmd = request.iCmd,
		.scGetawardTank = CMD_GETAWARD_TANK_SC{
			.updateAssets = records.scQueryAssets->assets, .iElementID = request.csGetawardTank->iElementID}};
}

Counts RowsIn(const CMD_BUY_SHOPITEM_CS &asked)
{
	Counts rows;
	for (const auto &row : asked.lstShop)
		rows[row->iShopID] += std::max(1, row->iCount);
	if (asked.iShopID > 0)
		rows[asked.iShopID] += std::max(1, asked.iBuyCount);
	return rows;
}
std::vector<Award> GoodsIn(const CMD_BUY_SHOPITEM_CS &asked)
{
	std::vector<Award> goods;
	for (const auto &[id, count] : RowsIn(asked))
		if (const auto &row = ShopFactory::GetInstance().GetShopItem(id))
			goods.push_back({row->mItemType == enShopItemType_Item ? enAwardType_Item : enAwardType_Element,
				row->mItemID, std::max(1, row->mCount) * count});
	return goods;
}
std::optional<bool> FindPurchase(const CSMessage &request, const Kept::Deal &deal, const SCMessage &records)
{
	if (const Change change = ChangeBy(GoodsIn(*request.buyShopItem)); !change.items.empty())
		return IsChanged(Before(deal), Now(records), change, true);
	Counts had = CountsOf(Before(deal).bought), has = CountsOf(Now(records).bought);
	const Counts rows = RowsIn(*request.buyShopItem);
	// The server clears this list at midnight. Then it cannot show the purchase any more, which counts as made.
	if (std::ranges::any_of(had, [&](const auto &row) { return has[row.first] < row.second; }))
		return true;
	return !rows.empty() && std::ranges::all_of(rows, [&](const auto &row) { return has[row.first] > had[row.first]; });
}
SCMessage PurchaseAnswer(const CSMessage &request, const SCMessage &records)
{
	CMD_BUY_SHOPITEM_SC answer{.updateAssets = records.scQueryAssets->assets,
		.iShopID = request.buyShopItem->iShopID,
		.lstShop = request.buyShopItem->lstShop};
	for (const Award &award : GoodsIn(*request.buyShopItem))
		answer.szAwardList.emplace_back(AwardUnit{.iType = award.type, .iId = award.id, .iVal = award.value});
	return {.iCmd = request.iCmd, .scBuyShopItem = answer};
}

// The functions below are for rewards that the server marks in a list once they are taken.
template <class List, class Id>
auto RowWith(const List &list, Id id, int value)
{
	return std::ranges::find_if(list, [=](const auto &row) { return (*row).*id == value; });
}

void AskForTasks()
{
	PlayerSystem::SendQueryAchievementRequest(Preferences::GetText(LocalConstKey::UserUUID));
}
std::optional<bool> FindTaskReward(const CSMessage &request, const Kept::Deal &, const SCMessage &records)
{
	const auto &tasks = records.scPlayerInfoAchievement->szAchievementList;
	const auto task =
		RowWith(tasks, &AchievementItem::iAchievementID, request.csPlayerInfoAchievementReceive->iAchievementID);
	if (task != tasks.end())
		return (*task)->bGetReward;
	// A task that the full list lacks has brought nothing. A list of only one kind of tasks does not tell.
	return records.scPlayerInfoAchievement->iAchievementItemType == 0 ? std::optional(false) : std::nullopt;
}
SCMessage TaskAnswer(const CSMessage &request, const SCMessage &)
{
	return {.iCmd = request.iCmd,
		.scPlayerInfoAchievementReceive = CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE_SC{
			.iAchievementID = request.csPlayerInfoAchievementReceive->iAchievementID}};
}

std::optional<bool> FindDayTaskReward(const CSMessage &request, const Kept::Deal &, const SCMessage &records)
{
	const auto &tasks = records.scDayTaskReq->stTaskDataList;
	const auto task = RowWith(tasks, &DayTaskData::iTaskID, request.csDayTaskGetReward->iTaskID);
	// The task was complete when its reward was requested. If it is missing or incomplete now, a new day has begun, and
	// the old marks are gone. Then the reward counts as taken.
	return task == tasks.end() || (*task)->iGetRewardStatus != en_GetRewardStatus_CanGetReward;
}
SCMessage DayTaskAnswer(const CSMessage &request, const SCMessage &)
{
	return {.iCmd = request.iCmd,
		.scDayTaskGetReward = CMD_DAY_TASK_GET_REWARD_SC{
			.iTaskID = request.csDayTaskGetReward->iTaskID, .iGetRewardStatus = en_GetRewardStatus_AlreadyGetReward}};
}

// Returns true when the task is no longer listed: another one has replaced it, or a new day has begun.
std::optional<bool> FindTaskTrade(const CSMessage &request, const Kept::Deal &, const SCMessage &records)
{
	const auto &tasks = records.scDayTaskReq->stTaskDataList;
	return RowWith(tasks, &DayTaskData::iTaskID, request.csDayTaskBuy->iTaskID) == tasks.end();
}
SCMessage TaskTradeAnswer(const CSMessage &request, const SCMessage &)
{
	return {.iCmd = request.iCmd,
		.scDayTaskBuy =
			CMD_DAY_TASK_BUY_SC{.iType = request.csDayTaskBuy->iType, .iTaskID = request.csDayTaskBuy->iTaskID}};
}

// A claim is for all days up to the one named in the deal. If another day begins before the claim is sent, the server
// would mark that day's present as taken, too. So the claim is dropped, and the player is offered both.
std::optional<bool> FindLoginReward(const CSMessage &, const Kept::Deal &deal, const SCMessage &records)
{
	const CMD_QUERY_SEVEN_DAYAWARD_SC &days = *records.scQuerySevenDayAward;
	const int last = TryReadInt(deal.about).value_or(0);
	const bool isLate =
		!deal.before && days.iHaveLoginDays > last && PlayerFactory::GetInstance().GetSevenDayAwardItem(last + 1);
	return isLate || std::ranges::count(days.szHaveGetAwardList, last) > 0;
}
SCMessage LoginRewardAnswer(const CSMessage &request, const SCMessage &)
{
	return {.iCmd = request.iCmd, .scSevenDayAwardGet = CMD_SEVEN_DAYAWARD_GETAWARD_SC()};
}

// deal.about holds the month, and how many of its days were marked before: "12#5".
std::optional<bool> FindCalendarDay(const CSMessage &, const Kept::Deal &deal, const SCMessage &records)
{
	const CMD_QUERY_SIGNIN_SC &calendar = *records.scQuerySignIn;
	const std::vector<std::string> before = Split(deal.about, '#');
	return before[0] == ToText(calendar.iCurMonth) && calendar.iAccSignIn > TryReadInt(before.back()).value_or(0);
}
SCMessage CalendarAnswer(const CSMessage &request, const SCMessage &records)
{
	CMD_SIGNIN_GETAWARD_SC answer;
	const auto days = DailyTaskFactory::GetInstance().GetSignInItemByMonth(records.scQuerySignIn->iCurMonth);
	const std::size_t day = records.scQuerySignIn->iAccSignIn - 1;
	if (day < days.size())
		for (const Award &award : ReadAwardList(days[day]->mAward))
			answer.szAwadList.emplace_back(AwardUnit{award.type, award.id, award.value});
	return {.iCmd = request.iCmd, .scSignInGetAward = answer};
}

// The server deletes a mail when its present is taken, so a mail that is missing in the list counts as taken.
void AskForMails()
{
	SendRequest(CMD_MAIL_LIST);
}
std::optional<bool> FindMail(const CSMessage &request, const Kept::Deal &, const SCMessage &records)
{
	return std::ranges::none_of(records.scMailList->mailList,
		[&](const auto &mail) { return mail->strMailUUID == request.csMailGetAttachment->strMailUUID; });
}
SCMessage MailAnswer(const CSMessage &request, const SCMessage &)
{
	return {.iCmd = request.iCmd,
		.scMailGetAttachment = CMD_MAIL_GET_ATTACHMENT_SC{.strMailUUID = request.csMailGetAttachment->strMailUUID}};
}

template <auto Body>
int Result(const SCMessage &answer)
{
	return (*(answer.*Body)).iResult;
}

// Returns 1 for an answer without awards: the day's reward had been taken before.
int ResultOfCalendar(const SCMessage &answer)
{
	return answer.scSignInGetAward->szAwadList.empty();
}

using S = SCMessage;
constexpr auto assets = &TankSystem::SendQueryAssetsRequest;
constexpr ServerTrace traces[] = {
	{CMD_EXCHANGE_SOMETHING, Result<&S::scExchangeThing>, CMD_QUERY_ASSETS, assets, FindExchange, ExchangeAnswer},
	{CMD_ITEMBAG, Result<&S::scItemBag>, CMD_QUERY_ASSETS, assets, FindBagUse, BagAnswer},
	{CMD_USEBLOCKID, Result<&S::scUseblockid>, CMD_QUERY_ASSETS, assets, FindAward, UseAnswer},
	{CMD_GETAWARD_TANK, Result<&S::scGetawardTank>, CMD_QUERY_ASSETS, assets, FindAward, CombineAnswer},
	{CMD_BUY_SHOPITEM, Result<&S::scBuyShopItem>, CMD_QUERY_ASSETS, assets, FindPurchase, PurchaseAnswer},
	{CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE, Result<&S::scPlayerInfoAchievementReceive>, CMD_PLAYERINFO_ACHIEVEMENT,
		AskForTasks, FindTaskReward, TaskAnswer},
	{CMD_DAY_TASK_GET_REWARD, Result<&S::scDayTaskGetReward>, CMD_DAY_TASK_REQ, &PlayerSystem::SendTaskRequest,
		FindDayTaskReward, DayTaskAnswer},
	{CMD_DAY_TASK_BUY, Result<&S::scDayTaskBuy>, CMD_DAY_TASK_REQ, &PlayerSystem::SendTaskRequest, FindTaskTrade,
		TaskTradeAnswer},
	{CMD_SEVEN_DAYAWARD_GETAWARD, nullptr, CMD_QUERY_SEVEN_DAYAWARD, &PlayerSystem::SendQuerySevenDayawardRequest,
		FindLoginReward, LoginRewardAnswer, true},
	{CMD_SIGNIN_GETAWARD, ResultOfCalendar, CMD_QUERY_SIGNIN, &PlayerSystem::SendRedNoticeRequest, FindCalendarDay,
		CalendarAnswer},
	{CMD_MAIL_GET_ATTACHMENT, Result<&S::scMailGetAttachment>, CMD_MAIL_LIST, AskForMails, FindMail, MailAnswer},
	// Creating a task that exists already changes nothing.
	{CMD_PLAYERINFO_ACHIEVEMENT_CREATE, Result<&S::scPlayerinfoAchievementCreate>},
	// The server recognises an order that it has delivered already.
	{.command = CMD_BUY_PRODUCT, .result = Result<&S::scBuyProduct>, .isMoney = true},
};
constexpr int harmless[] = {CMD_UPDATE_GUIDESTEP, CMD_REMOVE_SHOPEDITEMLIST};
}

const ServerTrace *TraceOf(int command)
{
	const auto trace = std::ranges::find(traces, command, &ServerTrace::command);
	return trace == std::end(traces) ? nullptr : trace;
}

bool MayBeDoneTwice(int command)
{
	return std::ranges::count(harmless, command) > 0;
}

Kept::Figures FiguresOf(const AccountAssets &assets)
{
	Kept::Figures figures{.diamonds = assets.iDiamond};
	for (const auto &item : assets.szItemList)
		figures.items.insert(figures.items.end(), {item->iItemID, item->iCount});
	for (const auto &row : assets.szShopedItemList)
		figures.bought.insert(
			figures.bought.end(), {row->iProductID, std::max<int>(row->iAlreadyBuyCount, row->bAlreadyBuy)});
	return figures;
}
