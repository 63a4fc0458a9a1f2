#include "model/LedgerEntry.h"

#include "config/AwardList.h"
#include "config/Currencies.h"
#include "engine/Time.h"
#include "model/ServerTraces.h"
#include "model/ShopFactory.h"
#include "net/Unanswered.h"
#include "records/gs_economy.h"
#include "records/gs_progress.h"

#include <algorithm>
#include <utility>

using namespace GSProto;

namespace {
constexpr double FirstPause = 1;
constexpr double LongestPause = 60;
constexpr int MostTries = 10;

void AddTo(std::string &list, const std::string &more)
{
	list += (list.empty() || more.empty() ? "" : "#") + more;
}
}

void Ledger::Entry::Patience::Pause()
{
	pause = std::clamp(pause * 2, FirstPause, LongestPause);
	until = Time::Real() + pause;
}

Ledger::Step Ledger::Entry::NextStep() const
{
	if (deal.isGivenBack)
		return Step::GiveBack;
	if (deal.diamonds != 0)
		return deal.diamonds < 0 ? Step::ReceiveDiamonds : Step::PayDiamonds;
	if (!deal.counters.empty())
		return Step::PayCounters;
	if (!deal.items.empty())
		return Step::PayItems;
	return deal.request.empty() ? Step::Fulfil : Step::Request;
}

CSMessage Ledger::Entry::QuestionForServer() const
{
	switch (NextStep()) {
	case Step::ReceiveDiamonds:
	case Step::PayDiamonds:
		return {.iCmd = CMD_EXCHANGE_SOMETHING,
			.csExchangeThing = CMD_EXCHANGE_SOMETHING_CS{.iReqID = deal.diamonds,
				.iCommand = enExchange_DiamondConsume,
				.iGameRule = GameRuleOf(eMapMode(deal.map)),
				.iSeqID = deal.key}};
	case Step::PayItems: {
		CMD_ITEMBAG_CS use{.iAction = enITEMBAGType_Use};
		for (const Award &item : ReadAwardList(deal.items))
			use.lstItemExt.emplace_back(ItemInfo{.iItemID = item.id, .iCount = item.value});
		return {.iCmd = CMD_ITEMBAG, .csItemBag = use};
	}
	case Step::Request:
		return Decode<CSMessage>(deal.request);
	default:
		return {};
	}
}

void Ledger::Entry::EndStep()
{
	switch (NextStep()) {
	case Step::PayDiamonds:
		AddTo(deal.paid, WriteAwardList({{enAwardType_Prop, eP_Diamond, deal.diamonds}}));
		[[fallthrough]];
	case Step::ReceiveDiamonds:
		deal.diamonds = 0;
		break;
	case Step::PayCounters:
		AddTo(deal.paid, std::exchange(deal.counters, ""));
		break;
	case Step::PayItems:
		AddTo(deal.paid, std::exchange(deal.items, ""));
		break;
	default:
		deal.request.clear();
	}
	deal.before = {};
	deal.isContested = false;
	patience = {};
	hasLooked = false;
}

void Ledger::Entry::ComeToNothing()
{
	deal = {.key = deal.key, .map = deal.map, .paid = deal.paid, .isGivenBack = true, .until = deal.until};
}

bool Ledger::Entry::IsOwedByServer() const
{
	return (NextStep() == Step::ReceiveDiamonds && deal.insists) ||
		   std::ranges::any_of(ReadAwardList(deal.paid), [](const Award &line) {
			   return line.type == enAwardType_Item || (line.type == enAwardType_Prop && line.id == eP_Diamond);
		   });
}

Ledger::Question::Question(EntryRef entry, Stage stage)
	: entry(std::move(entry)), request(this->entry->QuestionForServer()), trace(TraceOf(request.iCmd)), stage(stage),
	  askedAt(Time::Real())
{
}

bool Ledger::Question::HasRecords() const
{
	return trace && trace->ask;
}

// Returns whether a message answers this request. Most answers do not say which request they are for; then it is the
// oldest one with this command. An answer to a purchase names the pack, with or without the prefix that all packs
// share. CMD_UPDATE_GUIDESTEP is also sent outside the ledger: its answer counts if it contains all bits of the
// request, or none at all.
bool Ledger::Question::IsAnswer(const SCMessage &message) const
{
	if (message.iCmd != request.iCmd)
		return false;
	if (message.scBuyProduct && ShopFactory::productIDToShort(message.scBuyProduct->strProductID) !=
									ShopFactory::productIDToShort(request.csBuyProduct->strProductID))
		return false;
	if (const auto &open = message.scUpdateGuideStep; open && open->iResult == 0 && open->iGuideStep != 0)
		return (request.csUpdateGuideStep->iGuideStep & ~open->iGuideStep) == 0;
	const int key = message.scExchangeThing ? message.scExchangeThing->iSeqID : 0;
	return key == 0 || key == request.csExchangeThing->iSeqID;
}

bool Ledger::Question::IsForRecords(int command) const
{
	return stage != Asks && HasRecords() && trace->records == command;
}

bool Ledger::Question::AskRecords(Stage next)
{
	if (tries++ >= MostTries)
		return false;
	if (std::exchange(stage, next) != next) // else a late answer to the previous request for records counts, too
		answersToSkip = Unanswered(trace->records);
	askedAt = Time::Real();
	trace->ask();
	return true;
}
