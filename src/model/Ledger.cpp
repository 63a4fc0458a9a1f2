#include "model/Ledger.h"

#include "config/AwardList.h"
#include "config/TextOf.h"
#include "core/ServerClock.h"
#include "engine/Guard.h"
#include "engine/Time.h"
#include "engine/ui/WidgetTouch.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "model/LedgerEntry.h"
#include "model/Payment.h"
#include "model/ServerTraces.h"
#include "model/ShopFactory.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_economy.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>
#include <stdexcept>

DESCRIBE(Ledger)

using namespace GSProto;

namespace {
constexpr double DoubleClick = 0.5; // seconds in which a second click does not begin a second deal
constexpr int MostRefusals = 8;     // with the pauses between them, some two minutes
constexpr int RefusedText = 90301, OverText = 90302;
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

bool Has(const std::string &awards, enAwardType type)
{
	return std::ranges::count(ReadAwardList(awards), int(type), &Award::type) > 0;
}

// Replaces the energy in a gift by the energy of the map on which the gift was earned, wherever the player is by now.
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
	std::erase_if(others, [](const Award &award) { return award.type == enAwardType_Element; });
	return WriteAwardList(others);
}

// Calls a listener. When it fails, the rest of the deal goes on.
void AnswerTo(const Handler<bool> &listener, bool isDone)
{
	Guard(nullptr, "hearing of a deal's end", [&] { listener(isDone); });
}

void Move(const std::string &counters, int sign)
{
	for (const Award &line : ReadAwardList(counters))
		BoardCounters::GetInstance().Add(ePropId(line.id), sign * line.value);
}
}

Deed::Deed(const char *name, Happening happen, Place place) : name(name), happen(happen), place(place)
{
	if (FindDeed(name))
		throw std::logic_error(
			std::string("two deeds are named ") + name + ", and a restart would take one for the other");
	Deeds().push_back(this);
}

void Ledger::OnCreated()
{
	PBNetworkWrapper::mRecvEvent.Add(Bind<&Ledger::OnReceive>(this));
	PBNetworkWrapper::mConnectEvent.Add(Bind<&Ledger::OnConnectionChanged>(this));
}

void Ledger::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&Ledger::OnReceive>(this));
	PBNetworkWrapper::mConnectEvent.Remove(Bind<&Ledger::OnConnectionChanged>(this));
}

void Ledger::Begin(const Deal &deal)
{
	if (const int command = deal.request.iCmd; command != 0 && !TraceOf(command) && !MayBeDoneTwice(command))
		throw std::logic_error("no deal begins with the request " + std::to_string(command) +
							   ": ServerTraces.cpp does not say how to know whether it was done");
	Ledger &self = GetInstance();
	// Of many quick taps only the first one pays, even if another button lies below the finger by then.
	const bool isUnwanted = !deal.price.empty() && WidgetTouch::IsInHaste();
	if (!deal.once.empty() && (isUnwanted || IsTooSoon(deal.once)))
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

void Ledger::GiveDiamonds(int count, bool isOwed)
{
	if (count != 0)
		GetInstance().Add(Entry{.deal = {.diamonds = -count, .map = GetInstance().mMap, .insists = isOwed}});
}

void Ledger::GiveLater(const Deal::Awards &elements, Vec3 from)
{
	Ledger &self = GetInstance();
	self.Add(
		Entry{.deal = {.gift = WriteAwardList(Plain(elements)), .map = self.mMap, .until = self.mUntil}, .from = from});
}

Ledger::EntryRef Ledger::Add(Entry entry)
{
	entry.deal.key = NewKey();
	return mEntries.emplace_back(std::make_shared<Entry>(std::move(entry)));
}

int Ledger::NewKey() const
{
	int key = 1;
	while (
		key < MostKeys && std::ranges::any_of(mEntries, [=](const EntryRef &entry) { return entry->deal.key == key; }))
		key++;
	return key;
}

void Ledger::OnFrame()
{
	const auto entries = mEntries;
	for (const EntryRef &entry : entries)
		if (std::ranges::count(mEntries, entry))
			GoOn(entry);
}

// Takes all steps that are possible without the server.
void Ledger::GoOn(const EntryRef &entry)
{
	if (IsAtServer(entry))
		return;
	if (entry->IsForNobody())
		entry->ComeToNothing();
	if (IsMapGone(entry->deal))
		LeaveMap(*entry);
	if (entry->NextStep() == Step::PayCounters) {
		const std::string counters = entry->deal.counters;
		entry->EndStep();
		Move(counters, -1);
	}
	if (entry->NextStep() >= Step::Fulfil && CanFinish(entry->deal))
		Finish(entry);
}

bool Ledger::IsAtServer(const EntryRef &entry) const
{
	return mQuestion && mQuestion->entry == entry;
}

// Returns whether the deal's map has closed. Only a festival's map does, when the festival ends.
bool Ledger::IsMapGone(const Kept::Deal &deal) const
{
	const bool isThere = mIsStanding && mMap == eMM_ActivityMap;
	return deal.map == eMM_ActivityMap && !isThere && mFigures && ServerClock::GetServerTimeS() >= deal.until;
}

// Called when the festival's map has closed. Cancels elements and deeds for that map, and gives back their price,
// except for elements; anything else is given on the home map.
void Ledger::LeaveMap(Entry &entry)
{
	Kept::Deal &deal = entry.deal;
	const Deed *deed = FindDeed(deal.deed);
	const bool isOfMap = deed ? deed->place == Deed::OnItsMap : Has(deal.gift, enAwardType_Element);
	if (isOfMap || deal.isGivenBack) {
		entry.ComeToNothing();
		deal.paid = WithoutElements(deal.paid);
		if (!deal.paid.empty())
			SampleTipsSgl::Open(TextOf(OverText));
	}
	deal.map = eMM_MainGame;
}

bool Ledger::CanFinish(const Kept::Deal &deal) const
{
	const Deed *deed = FindDeed(deal.deed);
	const bool isForBoard = deal.isGivenBack ? Has(deal.paid, enAwardType_Element) || Has(deal.paid, enAwardType_Item)
											 : Has(deal.gift, enAwardType_Element);
	if (isForBoard || (deed && deed->place == Deed::OnItsMap))
		return mIsStanding && mMap == deal.map;
	return deal.deed.empty() ? BoardCounters::GetInstance().IsKnown(eP_Gold) : mIsStanding;
}

// Removes the deal from the ledger, and gives what it is for. Both are saved in one step, see BoardSession.
void Ledger::Finish(const EntryRef &entry)
{
	std::erase(mEntries, entry);
	const Kept::Deal &deal = entry->deal;
	bool isDone = false;
	Guard(nullptr, "having what was paid for", [&] {
		const Deed *deed = FindDeed(deal.deed);
		isDone = !deal.isGivenBack && (deal.deed.empty() || (deed && deed->happen(deal.about))) &&
				 (!entry->onPaid || entry->onPaid());
	});
	const bool isOwed = !deal.isGivenBack && deal.paid.empty(); // no price can come back instead of the gift
	if (!deal.gift.empty() && (isDone || isOwed))
		ShopFactory::AddResource(ForMap(deal.map, ReadAwards(deal.gift)), entry->from, true);
	if (!isDone)
		GiveBack(deal.paid);
	AnswerTo(entry->onEnd, isDone);
}

// Gives a price back to the player. Counters are not reported as a gain, as he had them before. Only the server can put
// items into the bag, so they come back as elements that contain them.
void Ledger::GiveBack(const std::string &paid)
{
	for (const Award &line : ReadAwardList(paid)) {
		if (line.type == enAwardType_Element)
			ShopFactory::AddResource({{.iType = line.type, .iId = line.id, .iVal = line.value}}, {});
		else if (line.type == enAwardType_Item)
			ShopFactory::AddResource(ElementFactory::GetInstance().ElementsWith(line.id, line.value), {});
		else if (line.id == eP_Diamond)
			GiveDiamonds(line.value, true);
		else
			Move(WriteAwardList({line}), 1);
	}
}

void Ledger::Refuse(const EntryRef &entry)
{
	mLastOnce.clear(); // the player may well try again at once
	// The player can get these diamonds in no other way, so this request is never given up.
	const bool isOwed = entry->NextStep() == Step::ReceiveDiamonds;
	const bool insists = entry->deal.insists && !entry->deal.isContested;
	if (isOwed || (insists && ++entry->patience.refusals < MostRefusals))
		return entry->patience.Pause();
	if (insists || !entry->deal.paid.empty())
		SampleTipsSgl::Open(TextOf(RefusedText), TipsType::Warn);
	entry->ComeToNothing();
	const Handler<bool> onEnd = std::exchange(entry->onEnd, {});
	GoOn(entry);
	AnswerTo(onEnd, false);
}

void Ledger::HearOfOthers(bool isGardenLost)
{
	const auto entries = mEntries;
	for (const EntryRef &entry : entries) {
		Kept::Deal &deal = entry->deal;
		const ServerTrace *trace = TraceOf(entry->QuestionForServer().iCmd);
		const bool hasLeft = IsAtServer(entry) && mQuestion->stage != Question::Looks;
		deal.isContested = hasLeft && trace && (isGardenLost || trace->IsReward());
		if (isGardenLost && trace && !trace->isMoney && !hasLeft && !entry->IsOwedByServer())
			Drop(entry);
	}
}

void Ledger::Drop(const EntryRef &entry)
{
	if (IsAtServer(entry))
		mQuestion = nullptr;
	std::erase(mEntries, entry);
	AnswerTo(std::exchange(entry->onEnd, {}), false);
}

void Ledger::ForgetCallers()
{
	const auto entries = mEntries; // a caller may begin another deal
	for (const EntryRef &entry : entries) {
		entry->onPaid = {};
		AnswerTo(std::exchange(entry->onEnd, {}), false);
	}
}

bool Ledger::IsUnderway(const std::string &once)
{
	return std::ranges::any_of(GetInstance().mEntries, [&](const EntryRef &entry) { return entry->deal.once == once; });
}

bool Ledger::IsTooSoon(const std::string &once)
{
	const Ledger &self = GetInstance();
	return IsUnderway(once) || (once == self.mLastOnce && Time::Real() - self.mLastAt < DoubleClick);
}

bool Ledger::IsAnyUnconfirmed(std::string_view beginningOfOnce)
{
	return std::ranges::any_of(GetInstance().mEntries, [=](const EntryRef &entry) {
		return entry->deal.once.starts_with(beginningOfOnce) && entry->NextStep() < Step::Fulfil;
	});
}

int Ledger::SetAside(int counter) const
{
	int amount = 0;
	for (const EntryRef &entry : mEntries) {
		if (entry->IsForNobody())
			continue; // this deal will come to nothing
		if (counter == eP_Diamond)
			amount += std::max(entry->deal.diamonds, 0);
		for (const Award &line : ReadAwardList(entry->deal.counters))
			amount += line.id == counter ? line.value : 0;
	}
	return amount;
}

void Ledger::SetMap(eMapMode map, std::int64_t until, bool isStanding)
{
	mMap = map;
	mUntil = until;
	mIsStanding = isStanding;
}

void Ledger::Note(Kept::Unsaved &page) const
{
	for (const EntryRef &entry : mEntries) {
		const RecordRef<Kept::Deal> &deal = page.deals.emplace_back(entry->deal);
		deal->isAsked = IsAtServer(entry);
		deal->isLooking = deal->isAsked && mQuestion->stage == Question::Looks;
		// If the game ends now, the next one has to repeat this request.
		deal->isAskedAgain |= std::ranges::count(mAsked, entry, &Question::entry) > 0;
	}
}

void Ledger::Load(const Kept::Unsaved &page)
{
	mEntries.clear();
	mAsked.clear();
	mQuestion = nullptr;
	mFigures = nullptr;
	for (const auto &deal : page.deals) {
		const bool hasLeft = deal->isAsked && !deal->isLooking;
		const EntryRef entry = std::make_shared<Entry>(Entry{.deal = *deal, .hasLooked = hasLeft});
		mEntries.push_back(entry);
		if (deal->isAsked)
			mQuestion = std::make_shared<Question>(entry, hasLeft ? Question::Traces : Question::Looks);
	}
}
