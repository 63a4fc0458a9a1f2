#include "engine/Text.h"
#include "model/DailyTaskState.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "server/Account.h"
#include "server/Activities.h"
#include "server/Binding.h"
#include "server/Board.h"
#include "server/People.h"

#include <algorithm>
#include <iterator>
#include <random>
#include <set>

// Answers to requests about the login, the profile, the assets and the progress of an account, and to pings.

namespace {
using LoginDays = GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC;

constexpr int AccountRefused = 403, TooManyNewPlayers = 429; // CMD_RS_AUTH_SC::iReason
constexpr std::string_view DaysHere = "days here"; // where the store keeps the days on which the player was here

// Whoever knows an account's id is let in, so nobody must be able to guess it.
std::string NewAccountId()
{
	std::random_device random;
	std::string id;
	while (id.size() < 32)
		id += "0123456789abcdef"[random() % 16];
	return id;
}

void ListServers(Request &request)
{
	request.Answer(&GSProto::SCMessage::scRsList); // an empty list: stay on this connection
}

std::set<int> DaysBefore(const Request &request)
{
	std::set<int> days;
	if (const auto kept = request.store.Read(request.account, DaysHere)) {
		for (const std::string &day : Split(*kept, ' '))
			if (const std::optional<int> date = TryReadInt(day))
				days.insert(*date);
		return days;
	}
	// Older gardens only have the number of these days, and the last one.
	const int last = request.DayOf(request.Load<GSProto::AccountSegment>().iLastLoginTime);
	for (int before = 0; before < request.Load<LoginDays>().iHaveLoginDays; before++)
		days.insert(std::min(last, request.Today()) - before);
	return days;
}

// Counts today for the login reward and for the price of diamonds (config/PriceInDays.h). A day counts once, however
// the clock is set; a day that the clock showed too early counts when it really comes. Returns whether the client has
// to be told.
bool CountDay(Request &request)
{
	std::set<int> days = DaysBefore(request);
	const bool isNew = days.insert(request.Today()).second;
	// A day counts as soon as it has begun anywhere, for the player may have travelled from there. Each day begins
	// first in the time zone 14 hours ahead of UTC.
	constexpr int FirstZone = 14 * 3600; // seconds
	const int upToNow = std::distance(days.begin(), days.upper_bound(int((request.now / 1000 + FirstZone) / 86400)));
	auto told = request.Load<LoginDays>();
	if (!isNew && told.iHaveLoginDays == upToNow)
		return false;
	told.iHaveLoginDays = upToNow;
	std::string text;
	for (int day : days)
		text += (text.empty() ? "" : " ") + std::to_string(day);
	request.store.Write(request.account, DaysHere, text);
	request.Save(told);
	return true;
}

void NoteLogin(Request &request)
{
	CountDay(request);
	auto progress = request.Load<GSProto::AccountSegment>();
	progress.iLastLoginTime = std::int32_t(request.now / 1000);
	request.Save(progress);
}

void RefuseSignIn(Request &request, int reason)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scAuth);
	answer.iResult = GSProto::enCommonResult_Fail;
	answer.iReason = reason;
	answer.iTimeMilliseconds = request.now;
}

// Makes room when there are many new players at once: deletes the account of one who has done nothing and is gone. So a
// program that signs in again and again neither keeps others out nor fills the disk. Returns false when there is no
// such account.
bool FreePlace(Request &request)
{
	for (const std::string &account : request.store.AccountsWith(GSProto::AccountProfile::Info().name))
		if (!IsHomeChanged(request, account) && !request.isHere(account)) {
			request.store.Forget(account);
			return true;
		}
	return false;
}

void LogIn(Request &request)
{
	const GSProto::GameAccount &wanted = *request.message.reqAuth->accountInfo;
	if (request.message.reqAuth->iVersion < request.data.settings.oldestClient) {
		request.answers.push_back({.iCmd = GSProto::CMD_VERSION_MUSTUPDATE});
		return;
	}
	if (!IsSignInReal(request, wanted))
		return RefuseSignIn(request, AccountRefused);
	const std::optional<std::string> bound = BoundAccount(request, wanted);
	const std::string account = bound.value_or(wanted.strUUID);
	const bool isNew = !AccountExists(request, account);
	if (isNew && request.mayBegin && !request.mayBegin() && !FreePlace(request))
		return RefuseSignIn(request, TooManyNewPlayers);
	request.account = isNew ? NewAccountId() : account;
	if (isNew)
		MakeAccount(request);
	else
		SendRewardsOfNewLevels(request);
	if (!bound)
		KeepBinding(request, wanted); // whoever signs in here finds this garden from everywhere
	NoteLogin(request);
	auto &answer = request.Answer(&GSProto::SCMessage::scAuth);
	answer.strUUID = request.account;
	answer.bNewRole = isNew && request.data.settings.level <= 1; // whoever begins on a later level has seen the opening
	answer.iTimeMilliseconds = request.now;
}

// Begins activities whose time has come while somebody plays, or while he was away. His game still has the counters of
// the last round, so the new ones are sent. Returns whether there was such an activity.
bool TellNewActivities(Request &request)
{
	const auto begun = BeginActivities(request);
	if (begun)
		request.Push(GSProto::CMD_PUSH_SERVER_DATA, &GSProto::SCMessage::scPushServerData) = *begun;
	return begun.has_value();
}

// Counts a day that has begun while somebody plays, and tells his game. The day brings its presents, and the shop has
// again what was sold out. Returns whether there was anything to tell.
bool TellNewDay(Request &request)
{
	if (!CountDay(request))
		return false;
	request.Push(GSProto::CMD_QUERY_SEVEN_DAYAWARD, &GSProto::SCMessage::scQuerySevenDayAward) =
		request.Load<LoginDays>();
	return true;
}

// Returns whether the client still has the old time zone: summer time has begun or ended, or this machine has
// travelled.
bool IsZoneNew(const Request &request)
{
	return request.Load<GSProto::AccountAssets>().iTimeZone != TimeZone(request.now / 1000);
}

void Ping(Request &request)
{
	request.Answer(&GSProto::SCMessage::scPing).iTimeMilliseconds = request.now;
}

// Sends what has changed by itself, such as the day. The client asks for it with each ping, in a request of its own:
// when this fails on a full disk, the ping is answered all the same.
void TellNews(Request &request)
{
	if (request.account.empty())
		return;
	const bool isNewDay = TellNewDay(request);
	if (TellNewActivities(request) || isNewDay || IsZoneNew(request))
		PushAssets(request, CurrentAssets(request));
}

void QueryProfile(Request &request)
{
	request.Answer(&GSProto::SCMessage::scQueryProfile).profile = Readable(request.Load<GSProto::AccountProfile>());
}

void SetProfile(Request &request)
{
	const auto &wanted = *request.message.csSetProfile;
	if (wanted.profile->strName.empty())
		throw Refusal(GSProto::en_ErrorCode_SYSERROR, "a player without a name");
	const GSProto::AccountProfile profile = Readable(*wanted.profile);
	request.Save(profile);
	auto &answer = request.Answer(&GSProto::SCMessage::scSetProfile);
	answer.profile = profile;
	answer.bCreate = wanted.bCreate;
}

void QueryAssets(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scQueryAssets);
	TellNewActivities(request);
	answer.assets = CurrentAssets(request);
	answer.strGlobalInfo = "25#23#10"; // up to which level areas open at home and on the island; slots of the shop
}

void QueryProgress(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scSegment);
	answer.accountInfo.Make().strUUID = request.account;
	answer.segmentInfo = request.Load<GSProto::AccountSegment>();
}

// Adds the client's bits to those of the account. The client sends all of its bits, and these may be older than ours.
// So what is open stays open, and a present that was taken today stays taken; only the day itself is replaced.
void UpdateGuide(Request &request)
{
	const int told = request.message.csUpdateGuideStep->iGuideStep;
	auto progress = request.Load<GSProto::AccountSegment>();
	const bool isSameDay = DailyTaskState::In(progress.iGuideStep).iDay == DailyTaskState::In(told).iDay;
	progress.iGuideStep &= ~DailyTaskState::Bits | (isSameDay ? DailyTaskState::Taken : 0);
	progress.iGuideStep |= told; // all of it: the client's ledger knows the answer by these bits
	request.Save(progress);
	request.Answer(&GSProto::SCMessage::scUpdateGuideStep).iGuideStep = progress.iGuideStep;
}

void SkipGuideBattle(Request &request)
{
	request.Answer(&GSProto::SCMessage::scReqIfSkipGuid).bSkipGuid = true;
}

void NoticeFriends(Request &request)
{
	request.Answer(&GSProto::SCMessage::scRedNotice);
}
}

const std::vector<AnswerRule> loginAnswers = {
	{GSProto::CMD_GET_RSLIST, ListServers, AnswerRule::Everybody},
	{GSProto::CMD_RS_AUTH, LogIn, AnswerRule::Everybody},
	{GSProto::CMD_PING, Ping, AnswerRule::Everybody},
	{GSProto::CMD_KEEP_ALIVE, TellNews, AnswerRule::Everybody},
	{GSProto::CM_QUERY_ACCOUNT_PROFILE, QueryProfile},
	{GSProto::CM_SET_ACCOUNT_PROFILE, SetProfile},
	{GSProto::CMD_QUERY_ASSETS, QueryAssets},
	{GSProto::CMD_QUERY_SEGMENT, QueryProgress},
	{GSProto::CMD_UPDATE_GUIDESTEP, UpdateGuide},
	{GSProto::CMD_REQ_IF_SKIP_GUID, SkipGuideBattle},
	{GSProto::CMD_RED_NOTICE, NoticeFriends},
};
