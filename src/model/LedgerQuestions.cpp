// The part of Ledger that sends its requests, one after the other, and finds out whether the server has carried them
// out.

#include "config/TextOf.h"
#include "core/AnalyticsManager.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "model/LedgerEntry.h"
#include "model/ServerTraces.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_economy.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>
#include <utility>

using namespace GSProto;

namespace {
constexpr double LongestWait = 3.3; // seconds of real time for an answer; then the records are requested
constexpr double PauseAfterError = 1;
constexpr int MostErrors = 3;
constexpr int FaultText = 10012;

// Returns whether the player is shown that the game waits for the answer. All other requests run in the background.
bool IsAwaited(int command)
{
	return command == CMD_EXCHANGE_SOMETHING || command == CMD_ITEMBAG || command == CMD_BUY_SHOPITEM ||
		   command == CMD_GETAWARD_TANK || command == CMD_REMOVE_SHOPEDITEMLIST || command == CMD_BUY_PRODUCT;
}

void ReportExchange(const CSMessage &request)
{
	if (request.csExchangeThing)
		AnalyticsManager::GetInstance().Event(
			"store_item_click", {{"type", "enVornShopItemType_VAULT ID:" + ToText(request.csExchangeThing->iReqID)}});
}
}

std::optional<CSMessage> Ledger::Next()
{
	const double now = Time::Real();
	if (mQuestion && now - mQuestion->askedAt >= LongestWait)
		AskAgain();
	if (mQuestion)
		return {};
	const auto next = std::ranges::find_if(mEntries,
		[=](const EntryRef &entry) { return entry->patience.until <= now && entry->QuestionForServer().iCmd != 0; });
	if (next == mEntries.end())
		return {};

	Entry &entry = **next;
	mQuestion = std::make_shared<Question>(*next);
	if (mQuestion->trace && mQuestion->trace->looksFirst && !entry.hasLooked) {
		mQuestion->AskRecords(Question::Looks);
		return {};
	}
	if (!entry.deal.before) { // else this is a retry
		ReportExchange(mQuestion->request);
		if (IsAwaited(mQuestion->request.iCmd))
			UINetTipsSgl::Show(); // until the answer comes, or the player has waited long enough
	}
	entry.deal.before = mFigures ? RecordRef(*mFigures) : RecordRef<Kept::Figures>();
	if (!mQuestion->HasRecords())
		mAsked.push_back(mQuestion);
	return mQuestion->request;
}

// Returns whether a message answers a request of a deal that has ended. On a slow connection, a request without records
// is sent twice, and the second answer comes late, perhaps while another deal waits for an answer of the same kind.
// Answers come in the order of the requests.
bool Ledger::IsForEarlierDeal(const SCMessage &message)
{
	const auto oldest = std::ranges::find_if(mAsked, [&](const auto &question) { return question->IsAnswer(message); });
	if (oldest == mAsked.end())
		return false;
	const EntryRef entry = (*oldest)->entry;
	mAsked.erase(oldest);
	return !mQuestion || mQuestion->entry != entry;
}

void Ledger::OnReceive(const SCMessage &message)
{
	const bool isLate = IsForEarlierDeal(message);
	const std::shared_ptr<Question> question = mQuestion;
	if (!question || isLate)
		return;
	if (question->IsAnswer(message)) {
		const ServerTrace *trace = question->trace;
		const bool isDone = !trace || !trace->result || trace->result(message) == 0;
		// If a repeated request is refused, the first one had been carried out, and only its answer was lost.
		EndQuestion(isDone || question->entry->deal.isAskedAgain);
	} else if (message.iCmd == CMD_ERROR_MSG) {
		// The error does not name its request. Before the sign-in, it is one that a screen has sent too early.
		if (!mIsOnline)
			return;
		question->entry->patience.errors++;
		if (const auto asked = std::ranges::find(mAsked, question->entry, &Question::entry); asked != mAsked.end())
			mAsked.erase(asked);
		question->askedAt = Time::Real() - LongestWait + PauseAfterError;
	} else if (question->IsForRecords(message.iCmd) && question->answersToSkip-- <= 0) {
		HearRecords(message);
	}
}

// Called when no answer has come in time, or the records did not tell. Requests the records; where there are none,
// repeats the request.
void Ledger::AskAgain()
{
	if (!mQuestion->HasRecords()) {
		if (mQuestion->stage == Question::Traces) // else the first answer can still come
			mQuestion->entry->deal.isAskedAgain = true;
		Retry();
	} else if (!mQuestion->AskRecords(mQuestion->stage == Question::Looks ? Question::Looks : Question::Traces)) {
		GiveUpRecords();
	}
}

void Ledger::HearRecords(const SCMessage &records)
{
	if (records.scQueryAssets && !records.scQueryAssets->assets)
		return;
	const std::shared_ptr<Question> question = mQuestion;
	const ServerTrace &trace = *question->trace;
	const EntryRef entry = question->entry;
	const std::optional<bool> isDone = trace.isDone(question->request, entry->deal, records);
	if (!isDone)
		return;
	if (question->stage == Question::Looks) {
		entry->hasLooked = true;
		return *isDone ? EndQuestion(false) : Retry();
	}
	// If another device may have taken the reward, the request is repeated: a server that remembers it gives this
	// device the same answer again, or refuses.
	const bool isContested = entry->deal.isContested;
	if (*isDone && !(isContested && trace.IsReward())) // all listeners get the answer that was lost, this ledger, too
		PBNetworkWrapper::Tell(trace.answer(question->request, records));
	else if (isContested && !trace.IsReward() && !entry->IsOwedByServer())
		Drop(entry);
	else {
		if (trace.looksFirst && !*isDone) { // a new day may have begun since the request was sent
			entry->hasLooked = false;
			entry->deal.before = {};
		}
		Retry();
	}
}

// Called when the records were requested too often, and did not tell. As other deals may wait, a payment now counts as
// made, and any other request is repeated.
void Ledger::GiveUpRecords()
{
	LogWarning("the server's records do not tell what came of " + ToText(mQuestion->request.iCmd));
	Entry &entry = *mQuestion->entry;
	entry.hasLooked = true;
	const Step step = entry.NextStep();
	step == Step::PayDiamonds || step == Step::PayItems ? EndQuestion(true) : Retry();
}

// Lets Next repeat the request. After several errors it counts as refused, as the server may not be able to read it.
void Ledger::Retry()
{
	const EntryRef entry = mQuestion->entry;
	const bool isMoney = mQuestion->trace && mQuestion->trace->isMoney;
	if (entry->patience.errors >= MostErrors && !isMoney) {
		// Otherwise Refuse tells the player, or silently asks for the diamonds again.
		if (entry->deal.paid.empty() && !entry->deal.insists && entry->NextStep() != Step::ReceiveDiamonds)
			SampleTipsSgl::Open(TextOf(FaultText), TipsType::Warn);
		return EndQuestion(false);
	}
	mQuestion = nullptr;
	if (entry->patience.errors > 0)
		entry->patience.Pause();
}

void Ledger::EndQuestion(bool isDone)
{
	const EntryRef entry = std::exchange(mQuestion, nullptr)->entry;
	entry->deal.isAskedAgain = false;
	entry->patience.errors = 0;
	if (!isDone)
		return Refuse(entry);
	entry->EndStep();
	GoOn(entry);
}

void Ledger::Lose()
{
	mIsOnline = true;
	for (const auto &unanswered : mAsked) // the server may have carried them out
		unanswered->entry->deal.isAskedAgain = true;
	mAsked.clear();
	if (!mQuestion)
		return;
	if (mQuestion->stage == Question::Asks)
		mQuestion->stage = Question::Traces;
	mQuestion->answersToSkip = mQuestion->tries = 0;
	mQuestion->askedAt = Time::Real(); // every sign-in requests the account, so the ledger need not do so at once
}

bool Ledger::IsAskingFor(int records)
{
	const std::shared_ptr<Question> &question = GetInstance().mQuestion;
	return question && question->IsForRecords(records) && question->answersToSkip <= 0;
}

void Ledger::HearAssets(const AccountAssets &assets)
{
	mFigures = std::make_shared<Kept::Figures>(FiguresOf(assets));
}
