#include "config/AwardList.h"
#include "config/Levels.h"
#include "engine/Text.h"
#include "records/gs_progress.h"
#include "server/Account.h"
#include "server/LastReward.h"

#include <algorithm>
#include <ctime>

// Answers to requests about the rewards for coming back: the month's calendar, and the presents of the first days.

namespace {
using SignIns = GSProto::CMD_QUERY_SIGNIN_SC;

// Where the store keeps the days of all sign-ins, as a traveller may see the same day twice. The last one is kept by
// itself, since older servers know only that one.
constexpr std::string_view LastSignIn = "last sign-in", SignInsBefore = "sign-ins before";
// Where the store keeps how many login days there were when the client last asked.
constexpr std::string_view DaysRead = "login days read";

// All days on which the player has signed in, the last one at the end.
std::string DaysOfSignIns(const Request &request)
{
	return request.store.Read(request.account, SignInsBefore).value_or("") + " " +
		   request.store.Read(request.account, LastSignIn).value_or("");
}

SignIns ThisMonth(const Request &request)
{
	const std::time_t seconds = std::time_t(request.now / 1000) + TimeZone(request.now / 1000) * 3600;
	std::tm date{};
	gmtime_r(&seconds, &date);
	auto signIns = request.Load<SignIns>();
	const std::vector<std::string> days = Split(DaysOfSignIns(request), ' ');
	const int last = TryReadInt(days.back()).value_or(0);
	// After more than 31 days, the same month is one of another year.
	if (signIns.iCurMonth != date.tm_mon + 1 || request.Today() - last > 31)
		signIns.iAccSignIn = 0;
	signIns.iCurMonth = date.tm_mon + 1;
	signIns.bCanGetAward = std::ranges::count(days, std::to_string(request.Today())) == 0;
	return signIns;
}

// Whether the client offers the player a present of the first days.
bool IsLoginRewardOffered(const Request &request, const GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC &days)
{
	const int experience = request.Load<GSProto::AccountAssets>().iArenaMoney;
	return LevelOf(request.data.levels.mSzDataList, experience, &QVGame::ExpItem::mPlayerExp) >= LevelOfLoginReward &&
		   std::ranges::any_of(request.data.loginDays.mSzDataList, [&days](const auto &row) {
			   return row->mDayID <= days.iHaveLoginDays && !std::ranges::count(days.szHaveGetAwardList, row->mDayID);
		   });
}

void QuerySignIns(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scQuerySignIn);
	answer = ThisMonth(request);
	// For a returning player the calendar opens by itself, if no other present does. On the first day there is enough
	// else to see.
	const auto days = request.Load<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC>();
	answer.iFrom = answer.bCanGetAward && days.iHaveLoginDays > 1 && !IsLoginRewardOffered(request, days);
}

void SignIn(Request &request)
{
	auto signIns = ThisMonth(request);
	auto &answer = request.Answer(&GSProto::SCMessage::scSignInGetAward);
	if (!signIns.bCanGetAward) {
		RepeatReward(request, true);
		return;
	}
	signIns.iAccSignIn++;
	request.Save(signIns);
	request.store.Write(request.account, SignInsBefore, DaysOfSignIns(request));
	request.store.Write(request.account, LastSignIn, std::to_string(request.Today()));
	for (const auto &row : request.data.signIns.mSzDataList) {
		if (row->mMonth != signIns.iCurMonth || row->mDay != signIns.iAccSignIn)
			continue;
		for (const Award &award : ReadAwardList(row->mAward))
			answer.szAwadList.emplace_back(GSProto::AwardUnit{award.type, award.id, award.value});
		KeepReward(request);
		auto assets = CurrentAssets(request);
		Give(assets, row->mAward);
		PushAssets(request, assets);
	}
}

// The client asks for the days before it claims their rewards, as it gives a part of each reward itself.
void QueryLoginDays(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scQuerySevenDayAward);
	answer = request.Load<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC>();
	answer.bIsClickQuery = request.message.csQuerySevenDayAward->bIsClickQuery;
	const std::string days = std::to_string(answer.iHaveLoginDays);
	if (request.store.Read(request.account, DaysRead) != days)
		request.store.Write(request.account, DaysRead, days);
}

// Gives the server's part of a day's reward, written as "item#days for which it lasts".
void GiveForLogin(GSProto::AccountAssets &assets, const QVGame::SevenDayAwardItem &row)
{
	const std::vector<std::string> parts = Split(row.mLoginRewared, '#');
	if (parts.size() == 2)
		AddToBagFor(assets, ReadInt(parts[0]), ReadInt(parts[1]) * 86400);
}

// Gives the rewards that have not been taken, for all days that there were when the client last asked: another day may
// have begun since. The client adds what it counts itself.
void TakeLoginReward(Request &request)
{
	auto days = request.Load<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC>();
	auto assets = CurrentAssets(request);
	const std::size_t taken = days.szHaveGetAwardList.size();
	const int last =
		TryReadInt(request.store.Read(request.account, DaysRead).value_or("")).value_or(days.iHaveLoginDays);
	for (const auto &row : request.data.loginDays.mSzDataList)
		if (row->mDayID <= last && !std::ranges::count(days.szHaveGetAwardList, row->mDayID)) {
			days.szHaveGetAwardList.push_back(row->mDayID);
			GiveForLogin(assets, *row);
		}
	// The answer cannot say that there is nothing to take, and the client gives its own part of the reward as soon as
	// it comes. So the request has to fail.
	if (days.szHaveGetAwardList.size() == taken) {
		if (RepeatReward(request, true))
			return;
		throw Refusal(GSProto::en_ErrorCode_SYSERROR, "no login reward is due");
	}
	request.Save(days);
	request.Answer(&GSProto::SCMessage::scSevenDayAwardGet);
	KeepReward(request);
	PushAssets(request, assets);
}
}

const std::vector<AnswerRule> rewardAnswers = {
	{GSProto::CMD_QUERY_SIGNIN, QuerySignIns},
	{GSProto::CMD_SIGNIN_GETAWARD, SignIn},
	{GSProto::CMD_QUERY_SEVEN_DAYAWARD, QueryLoginDays},
	{GSProto::CMD_SEVEN_DAYAWARD_GETAWARD, TakeLoginReward},
};
