#include "model/Ledger.h"

#include "config/AwardList.h"
#include "config/TextOf.h"
#include "core/AnalyticsManager.h"
#include "core/ServerClock.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/ui/WidgetTouch.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "model/Payment.h"
#include "model/ServerTraces.h"
#include "model/ShopFactory.h"
#include "net/PBNetworkWrapper.h"
#include "net/Unanswered.h"
#include "records/gs_economy.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>
#include <stdexcept>

DESCRIBE(Ledger)

using namespace GSProto;

namespace {
constexpr double LongestWait = 3.3; // for an answer; then the records are asked
constexpr double DoubleClick = 0.5; // the second one is no second purchase
constexpr double FirstPause = 1;    // of real time, after a refusal
constexpr double LongestPause = 60;
constexpr int MostErrors = 3;
constexpr int MostQuestions = 10; // for the records, before nobody can tell
constexpr int MostRefusals = 8;   // some two minutes, with the pauses between them
constexpr int RefusedText = 90301, OverText = 90302, FaultText = 10012;
constexpr int MostKeys = 9999;

std::vector<const Deed *> &Deeds()
{
	static std::vector<const Deed *> deeds;
	return deeds;
}

const Deed *FindDeed(const std::string &name)
{
	const auto deed = std::ranges::find_if(Deeds(), [&](const Deed *deed) { return name == deed->name; });
	return deed == Deeds().end() ? nullptr : *deed;
}

std::vector<Award> Plain(const Deal::Awards &awards)
{
	std::vector<Award> plain;
	for (const AwardUnit &award : awards)
		plain.push_back({award.iType, award.iId, award.iVal});
	return plain;
}

Deal::Awards ReadAwards(const std::string &text)
{
	Deal::Awards awards;
	for (const Award &award : ReadAwardList(text))
		awards.push_back({.iType = award.type, .iId = award.id, .iVal = award.value});
	return awards;
}

void AddTo(std::string &list, const std::string &more)
{
	list += (list.empty() || more.empty() ? "" : "#") + more;
}

bool IsElement(const Award &award)
{
	return award.type == enAwardType_Element;
}

bool HasElements(const std::string &awards)
{
	return std::ranges::any_of(ReadAwardList(awards), IsElement);
}

bool HasItems(const std::string &awards)
{
	return std::ranges::count(ReadAwardList(awards), int(enAwardType_Item), &Award::type) > 0;
}

// Energy is for the map on which it was earned, wherever the player is by now.
Deal::Awards ForMap(int map, Deal::Awards gift)
{
	for (AwardUnit &award : gift)
		if (award.iType == enAwardType_Prop && award.iId == enPropId_CostIron)
			award = AwardUnit{.iType = enAwardType_Item,
				.iId = map == eMM_ActivityMap ? CounterItem::ActivityEnergy : CounterItem::Energy,
				.iVal = award.iVal};
	return gift;
}

std::string WithoutElements(const std::string &awards)
{
	std::vector<Award> others = ReadAwardList(awards);
	std::erase_if(others, IsElement);
	return WriteAwardList(others);
}

// What is left of a deal that has come to nothing.
Kept::Deal GivenBack(const Kept::Deal &deal)
{
	return {.key = deal.key, .map = deal.map, .paid = deal.paid, .isGivenBack = true, .until = deal.until};
}

// A listener that fails does not take the rest of the deal with it.
void Tell(const Handler<bool> &listener, bool isDone)
{
	Guard(nullptr, "hearing of a deal's end", [&] { listener(isDone); });
}

void Move(const std::string &counters, int sign)
{
	for (const Award &line : ReadAwardList(counters))
		BoardCounters::GetInstance().Add(ePropId(line.id), sign * line.value);
}

// The player sees that the game waits for these; the others happen by the way.
bool IsAwaited(int command)
{
	return command == CMD_EXCHANGE_SOMETHING || command == CMD_ITEMBAG || command == CMD_BUY_SHOPITEM ||
		   command == CMD_GETAWARD_TANK || command == CMD_REMOVE_SHOPEDITEMLIST || command == CMD_BUY_PRODUCT;
}

// What the server is asked next; nothing when it has done its part.
CSMessage NextStep(const Kept::Deal &deal)
{
	if (deal.diamonds != 0)
		return {.iCmd = CMD_EXCHANGE_SOMETHING,
			.csExchangeThing = CMD_EXCHANGE_SOMETHING_CS{.iReqID = deal.diamonds,
				.iCommand = enExchange_DiamondConsume,
				.iGameRule = GameRuleOf(eMapMode(deal.map)),
				.iSeqID = deal.key}};
	if (!deal.items.empty()) {
		CMD_ITEMBAG_CS use{.iAction = enITEMBAGType_Use};
		for (const Award &item : ReadAwardList(deal.items))
			use.lstItemExt.emplace_back(ItemInfo{.iItemID = item.id, .iCount = item.value});
		return {.iCmd = CMD_ITEMBAG, .csItemBag = use};
	}
	return deal.request.empty() ? CSMessage() : Decode<CSMessage>(deal.request);
}

void ReportExchange(const CSMessage &request)
{
	if (request.csExchangeThing)
		AnalyticsManager::GetInstance().Event(
			"store_item_click", {{"type", "enVornShopItemType_VAULT ID:" + ToText(request.csExchangeThing->iReqID)}});
}

// Most answers do not say which request they are for. Then it is the oldest one.
bool IsAnswer(const SCMessage &message, const CSMessage &request)
{
	if (message.iCmd != request.iCmd)
		return false;
	const int key = message.scExchangeThing ? message.scExchangeThing->iSeqID : 0;
	return key == 0 || key == request.csExchangeThing->iSeqID;
}
}

Deed::Deed(const char *name, Happening happen, Place place) : name(name), happen(happen), place(place)
{
	if (FindDeed(name))
		throw std::logic_error(
			std::string("two deeds are named ") + name + ", and a restart would take one for the other");
	Deeds().push_back(this);
}

// A deal has up to three questions for the server, one after the other (NextStep). With each it goes through these from
// the top, and back to the first with the answer. Only one deal at a time is beyond that.
enum class Ledger::Step {
	Waits,  // Nothing has left: others are before it, a pause has to pass, or the server has done its part.
	Looks,  // Where another device may have been quicker, the records are asked first. The request has not left.
	Asks,   // The request has left, and its answer is on the way.
	Traces, // That answer is lost. The records are asked what came of it; where there are none, the request once more.
};

// A deal, and what lasts only as long as the game.
struct Ledger::Entry {
	Kept::Deal deal; // its isAsked and isLooking are how the step is kept, and only Note and Load know them
	std::function<bool()> onPaid;
	Handler<bool> onEnd;
	Vec3 from{0};

	Step step = Step::Waits;
	bool hasLooked = false; // nobody had done it before it was asked
	double askedAt = 0;     // times are seconds of real time
	double askAt = 0;       // not before, after a refusal or an error
	double pause = 0;
	int errors = 0;
	int refusals = 0; // in a row

	// While it looks or traces:
	int questions = 0;     // for the records
	int answersToSkip = 0; // to older questions for them

	// What it was begun for has gone with the screen or the game.
	bool IsForNobody() const { return deal.isForCaller && !onPaid && (!onEnd || onEnd.HasLostOwner()); }
};

void Ledger::OnCreated()
{
	PBNetworkWrapper::mRecvEvent.Add(Bind<&Ledger::OnReceive>(this));
}

void Ledger::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&Ledger::OnReceive>(this));
}

void Ledger::Begin(const Deal &deal)
{
	if (const int command = deal.request.iCmd; command != 0 && !TraceOf(command) && !MayBeDoneTwice(command))
		throw std::logic_error("no deal begins with the request " + std::to_string(command) +
							   ": ServerTraces.cpp does not say how to know whether it was done");
	Ledger &self = GetInstance();
	const bool isSecondClick = deal.once == self.mLastOnce && Time::Real() - self.mLastAt < DoubleClick;
	// Of many quick taps only the first one pays, whatever lies below the finger by then.
	const bool isUnwanted = !deal.price.empty() && WidgetTouch::IsInHaste();
	if (!deal.once.empty() && (isSecondClick || isUnwanted || IsUnderway(deal.once)))
		return;
	if (isUnwanted)
		return deal.onEnd(false);
	self.mLastOnce = deal.once;
	self.mLastAt = Time::Real();
	Payment::Agree(deal.price, [deal](const Price *price) {
		if (price)
			GetInstance().Add(deal, *price);
		else
			deal.onEnd(false);
	});
}

void Ledger::Add(const Deal &deal, const Price &price)
{
	Entry entry{.deal = {.diamonds = price.diamonds,
					.counters = WriteAwardList(price.counters),
					.items = WriteAwardList(price.items),
					.gift = WriteAwardList(Plain(deal.gift)),
					.deed = deal.deed ? deal.deed->name : "",
					.about = deal.about,
					.once = deal.once,
					.map = deal.map.value_or(mMap),
					.insists = deal.insists,
					.paid = WriteAwardList(Plain(deal.handedOver)),
					.moves = WriteAwardList(Plain(deal.serverGives)),
					.until = deal.map.value_or(mMap) == mMap ? mUntil : 0},
		.onPaid = deal.onPaid,
		.onEnd = deal.onEnd,
		.from = deal.from};
	if (deal.request.iCmd != 0)
		entry.deal.request = Encode(deal.request);
	entry.deal.isForCaller = deal.request.iCmd == 0 && deal.gift.empty() && !deal.deed;
	GoOn(Add(std::move(entry)));
}

Ledger::EntryRef Ledger::Add(Entry entry)
{
	entry.deal.key = NewKey();
	return mEntries.emplace_back(std::make_shared<Entry>(std::move(entry)));
}

void Ledger::GiveDiamonds(int count)
{
	if (count != 0)
		GetInstance().Add(Entry{.deal = {.diamonds = -count, .map = GetInstance().mMap, .insists = true}});
}

void Ledger::GiveLater(const Deal::Awards &elements, Vec3 from)
{
	Ledger &self = GetInstance();
	self.Add(
		Entry{.deal = {.gift = WriteAwardList(Plain(elements)), .map = self.mMap, .until = self.mUntil}, .from = from});
}

bool Ledger::IsUnderway(const std::string &once)
{
	return std::ranges::any_of(GetInstance().mEntries, [&](const EntryRef &entry) { return entry->deal.once == once; });
}

bool Ledger::IsAnyUnderway(std::string_view beginningOfOnce)
{
	return std::ranges::any_of(
		GetInstance().mEntries, [=](const EntryRef &entry) { return entry->deal.once.starts_with(beginningOfOnce); });
}

int Ledger::NewKey() const
{
	int key = 1;
	while (
		key < MostKeys && std::ranges::any_of(mEntries, [=](const EntryRef &entry) { return entry->deal.key == key; }))
		key++;
	return key;
}

int Ledger::SetAside(int counter) const
{
	int amount = 0;
	for (const EntryRef &entry : mEntries) {
		if (entry->IsForNobody())
			continue; // it will be given back
		if (counter == eP_Diamond)
			amount += std::max(entry->deal.diamonds, 0);
		for (const Award &line : ReadAwardList(entry->deal.counters))
			amount += line.id == counter ? line.value : 0;
	}
	return amount;
}

void Ledger::ForgetCallers()
{
	const auto entries = mEntries; // a caller may begin another one
	for (const EntryRef &entry : entries) {
		entry->onPaid = {};
		Tell(std::exchange(entry->onEnd, {}), false);
	}
}

Ledger::EntryRef Ledger::Asked() const
{
	const auto asked = std::ranges::find_if(mEntries, [](const EntryRef &entry) { return entry->step != Step::Waits; });
	return asked == mEntries.end() ? nullptr : *asked;
}

std::optional<CSMessage> Ledger::Next()
{
	const double now = Time::Real();
	if (const EntryRef asked = Asked()) {
		if (now - asked->askedAt >= LongestWait)
			AskAgain(asked);
		if (asked->step != Step::Waits)
			return {};
	}
	for (const EntryRef &entry : mEntries) {
		const CSMessage request = entry->askAt <= now ? NextStep(entry->deal) : CSMessage();
		if (request.iCmd == 0)
			continue;
		if (const ServerTrace *trace = TraceOf(request.iCmd); trace && trace->looksFirst && !entry->hasLooked) {
			AskRecords(entry, Step::Looks);
			return {};
		}
		entry->step = Step::Asks;
		if (!entry->deal.before) // else it is asked again
			ReportExchange(request);
		entry->deal.before = mFigures ? RecordRef(*mFigures) : RecordRef<Kept::Figures>();
		entry->askedAt = now;
		if (IsAwaited(request.iCmd))
			UINetTipsSgl::Show();
		return request;
	}
	return {};
}

// The answer stays away, or could not tell. The server's records know more, if there are any for it.
void Ledger::AskAgain(const EntryRef &entry)
{
	const ServerTrace *trace = TraceOf(NextStep(entry->deal).iCmd);
	if (trace && trace->ask)
		return AskRecords(entry, entry->step == Step::Looks ? Step::Looks : Step::Traces);
	entry->deal.isAskedAgain = entry->errors == 0;
	Retry(entry);
}

void Ledger::AskRecords(const EntryRef &entry, Step step)
{
	if (entry->questions++ >= MostQuestions)
		return GiveUpAsking(entry);
	const ServerTrace &trace = *TraceOf(NextStep(entry->deal).iCmd);
	if (std::exchange(entry->step, step) != step) // later answers count, however slowly they come
		entry->answersToSkip = Unanswered(trace.records);
	entry->askedAt = Time::Real();
	trace.ask();
}

// Others wait behind it. So what was paid counts as paid, and everything else is asked for again.
void Ledger::GiveUpAsking(const EntryRef &entry)
{
	LogWarning("the server's records do not tell what came of " + ToText(NextStep(entry->deal).iCmd));
	entry->hasLooked |= entry->step == Step::Looks;
	const bool isPayment = entry->deal.diamonds > 0 || !entry->deal.items.empty();
	isPayment ? OnAnswer(entry, true) : Retry(entry);
}

// What the server cannot even read ends like a refusal, sooner or later.
void Ledger::Retry(const EntryRef &entry)
{
	entry->step = Step::Waits;
	entry->questions = 0;
	const ServerTrace *trace = TraceOf(NextStep(entry->deal).iCmd);
	if (entry->errors >= MostErrors && !(trace && trace->isMoney)) {
		if (entry->deal.paid.empty() && !entry->deal.insists) // else the refusal says more
			SampleTipsSgl::Open(TextOf(FaultText), TipsType::Warn);
		return OnAnswer(entry, false);
	}
	if (entry->errors > 0)
		Pause(*entry);
}

void Ledger::Pause(Entry &entry)
{
	entry.pause = std::clamp(entry.pause * 2, FirstPause, LongestPause);
	entry.askAt = Time::Real() + entry.pause;
}

void Ledger::Lose()
{
	// Every sign-in asks for the account, so there is time.
	if (const EntryRef asked = Asked()) {
		if (asked->step == Step::Asks)
			asked->step = Step::Traces;
		asked->answersToSkip = asked->questions = 0;
		asked->askedAt = Time::Real();
	}
}

void Ledger::HearAssets(const AccountAssets &assets)
{
	mFigures = std::make_shared<Kept::Figures>(FiguresOf(assets));
}

void Ledger::HearOfOthers(bool isGardenLost)
{
	const auto entries = mEntries;
	for (const EntryRef &entry : entries) {
		Kept::Deal &deal = entry->deal;
		const ServerTrace *trace = TraceOf(NextStep(deal).iCmd);
		const bool isAsked = entry->step == Step::Asks || entry->step == Step::Traces;
		deal.isContested = isAsked && trace && (isGardenLost || trace->IsReward());
		const bool hasBegun = isAsked || deal.diamonds < 0 || HasItems(deal.paid) ||
							  std::ranges::count(ReadAwardList(deal.paid), int(eP_Diamond), &Award::id) > 0;
		if (isGardenLost && trace && !trace->isMoney && !hasBegun)
			Drop(entry);
	}
}

void Ledger::Drop(const EntryRef &entry)
{
	std::erase(mEntries, entry);
	Tell(std::exchange(entry->onEnd, {}), false);
}

bool Ledger::IsAskingFor(int records)
{
	const EntryRef asked = GetInstance().Asked();
	const ServerTrace *trace = asked && asked->step != Step::Asks ? TraceOf(NextStep(asked->deal).iCmd) : nullptr;
	return trace && trace->ask && trace->records == records && asked->answersToSkip <= 0;
}

void Ledger::OnReceive(const SCMessage &message)
{
	const EntryRef asked = Asked();
	if (!asked)
		return;
	const CSMessage request = NextStep(asked->deal);
	const ServerTrace *trace = TraceOf(request.iCmd);
	if (IsAnswer(message, request)) {
		const bool isDone = !trace || !trace->result || trace->result(message) == 0;
		// Refused now, the first question had counted, and only its answer was lost.
		if (!isDone && asked->deal.isAskedAgain && trace->answer)
			PBNetworkWrapper::Tell(trace->answer(request, message));
		else
			OnAnswer(asked, isDone || asked->deal.isAskedAgain);
	} else if (message.iCmd == CMD_ERROR_MSG) {
		// It does not say what it refuses.
		asked->errors++;
		asked->askedAt = Time::Real() - LongestWait + FirstPause;
	} else if (asked->step != Step::Asks && trace && trace->records == message.iCmd && asked->answersToSkip-- <= 0) {
		Settle(asked, message);
	}
}

void Ledger::Settle(const EntryRef &entry, const SCMessage &records)
{
	if (records.scQueryAssets && !records.scQueryAssets->assets)
		return;
	const CSMessage request = NextStep(entry->deal);
	const ServerTrace &trace = *TraceOf(request.iCmd);
	const std::optional<bool> isDone = trace.isDone(request, entry->deal, records);
	if (!isDone)
		return;
	if (entry->step == Step::Looks) {
		entry->hasLooked = true;
		return *isDone ? OnAnswer(entry, false) : Retry(entry);
	}
	// Who was quicker is known to servers that remember: they give the same answer once more, or refuse.
	const bool isContested = entry->deal.isContested;
	entry->hasLooked |= trace.IsReward();
	if (*isDone && !(isContested && trace.IsReward())) // all who act on an answer hear it now; this ledger, too
		PBNetworkWrapper::Tell(trace.answer(request, records));
	else if (isContested && !trace.IsReward() && entry->deal.diamonds >= 0)
		Drop(entry);
	else
		Retry(entry);
}

void Ledger::OnAnswer(const EntryRef &entry, bool isDone)
{
	Kept::Deal &deal = entry->deal;
	entry->step = Step::Waits;
	deal.isAskedAgain = false;
	entry->errors = entry->questions = 0;
	if (!isDone)
		return Refuse(entry);
	deal.before = {};
	entry->pause = entry->refusals = 0;
	deal.isContested = false;
	if (deal.diamonds > 0)
		AddTo(deal.paid, WriteAwardList({{enAwardType_Prop, eP_Diamond, deal.diamonds}}));
	if (deal.diamonds != 0)
		deal.diamonds = 0;
	else if (!deal.items.empty())
		AddTo(deal.paid, std::exchange(deal.items, ""));
	else
		deal.request.clear();
	GoOn(entry);
}

void Ledger::Refuse(const EntryRef &entry)
{
	mLastOnce.clear(); // the player may well try again at once
	// Diamonds that are the player's have no other way to him.
	const bool isOwed = entry->deal.diamonds < 0;
	const bool insists = entry->deal.insists && (isOwed || !entry->deal.isContested);
	if (insists && (isOwed || ++entry->refusals < MostRefusals))
		return Pause(*entry);
	if (insists || !entry->deal.paid.empty())
		SampleTipsSgl::Open(TextOf(RefusedText), TipsType::Warn);
	entry->deal = GivenBack(entry->deal);
	const Handler<bool> onEnd = std::exchange(entry->onEnd, {});
	GoOn(entry);
	Tell(onEnd, false);
}

void Ledger::SetMap(eMapMode map, int until, bool isStanding)
{
	mMap = map;
	mUntil = until;
	mIsStanding = isStanding;
}

void Ledger::OnFrame()
{
	const auto entries = mEntries;
	for (const EntryRef &entry : entries)
		if (std::ranges::count(mEntries, entry))
			GoOn(entry);
}

bool Ledger::CanFinish(const Kept::Deal &deal) const
{
	const Deed *deed = FindDeed(deal.deed);
	const bool isForBoard = deal.isGivenBack ? HasElements(deal.paid) || HasItems(deal.paid) : HasElements(deal.gift);
	if (isForBoard || (deed && deed->place == Deed::OnItsMap))
		return mIsStanding && mMap == deal.map;
	return deal.deed.empty() ? BoardCounters::GetInstance().IsKnown(eP_Gold) : mIsStanding;
}

// Festivals end, and their ground with them.
bool Ledger::IsMapGone(const Kept::Deal &deal) const
{
	const bool isThere = mIsStanding && mMap == eMM_ActivityMap;
	return deal.map == eMM_ActivityMap && !isThere && mFigures && ServerClock::GetServerTimeS() >= deal.until;
}

// As far as it goes without the server.
void Ledger::GoOn(const EntryRef &entry)
{
	Kept::Deal &deal = entry->deal;
	if (entry->step != Step::Waits)
		return;
	if (entry->IsForNobody())
		deal = GivenBack(deal);
	if (IsMapGone(deal))
		LeaveMap(entry);
	if (deal.diamonds != 0)
		return;
	if (!deal.counters.empty()) {
		const std::string counters = std::exchange(deal.counters, "");
		AddTo(deal.paid, counters);
		Move(counters, -1);
	}
	if (deal.items.empty() && deal.request.empty() && CanFinish(deal))
		Finish(entry);
}

// What belonged to the ground has gone with it, and what was paid for it comes back. What is the player's own comes to
// him at home.
void Ledger::LeaveMap(const EntryRef &entry)
{
	Kept::Deal &deal = entry->deal;
	const Deed *deed = FindDeed(deal.deed);
	const bool isOfMap = HasElements(deal.gift) || deal.isGivenBack || (deed && deed->place == Deed::OnItsMap);
	if (isOfMap && !(deed && deed->place == Deed::Anywhere)) {
		deal = GivenBack(deal);
		deal.paid = WithoutElements(deal.paid);
		if (!deal.paid.empty())
			SampleTipsSgl::Open(TextOf(OverText));
	}
	deal.map = eMM_MainGame;
}

// From here on it is the board's and the counters', which are noted in the same step.
void Ledger::Finish(const EntryRef &entry)
{
	std::erase(mEntries, entry);
	const Kept::Deal &deal = entry->deal;
	const Deed *deed = FindDeed(deal.deed);
	bool isDone = !deal.isGivenBack && (deal.deed.empty() || (deed && deed->happen(deal.about)));
	if (isDone && entry->onPaid) {
		isDone = false;
		Guard(nullptr, "having what was paid for", [&] { isDone = entry->onPaid(); });
	}
	if (isDone && !deal.gift.empty())
		ShopFactory::AddResource(ForMap(deal.map, ReadAwards(deal.gift)), entry->from);
	if (!isDone)
		GiveBack(deal.paid);
	Tell(entry->onEnd, isDone);
}

// It was the player's before, so it is no gain. The bag is the server's to fill: what was taken from there comes back
// as the elements that bring it.
void Ledger::GiveBack(const std::string &paid)
{
	for (const Award &line : ReadAwardList(paid)) {
		if (line.type == enAwardType_Element)
			ShopFactory::AddResource({{.iType = line.type, .iId = line.id, .iVal = line.value}}, {});
		else if (line.type == enAwardType_Item)
			ShopFactory::AddResource(ElementFactory::GetInstance().ElementsWith(line.id, line.value), {});
		else if (line.id == eP_Diamond)
			GiveDiamonds(line.value);
		else
			Move(WriteAwardList({line}), 1);
	}
}

void Ledger::Note(Kept::Unsaved &page) const
{
	for (const EntryRef &entry : mEntries) {
		const RecordRef<Kept::Deal> &deal = page.deals.emplace_back(entry->deal);
		deal->isAsked = entry->step != Step::Waits;
		deal->isLooking = entry->step == Step::Looks;
	}
}

void Ledger::Load(const Kept::Unsaved &page)
{
	mEntries.clear();
	mFigures = nullptr;
	for (const auto &deal : page.deals) {
		const Step step = !deal->isAsked ? Step::Waits : deal->isLooking ? Step::Looks : Step::Traces;
		mEntries.push_back(std::make_shared<Entry>(Entry{.deal = *deal, .step = step}));
	}
	Lose();
}
