#include "config/AwardList.h"
#include "records/gs_progress.h"
#include "server/Account.h"

#include <ctime>

// What players get for coming back: the calendar of the month, and the first days.

namespace {
using SignIns = GSProto::CMD_QUERY_SIGNIN_SC;

// The day of the last one is kept beside them.
constexpr std::string_view LastSignIn = "last sign-in";

SignIns ThisMonth(const Request &request)
{
	const std::time_t seconds = std::time_t(request.now / 1000) + TimeZone(request.now / 1000) * 3600;
	std::tm date{};
	gmtime_r(&seconds, &date);
	auto signIns = request.Load<SignIns>();
	if (signIns.iCurMonth != date.tm_mon + 1)
		signIns.iAccSignIn = 0;
	signIns.iCurMonth = date.tm_mon + 1;
	signIns.bCanGetAward =
		request.store.Read(request.account, LastSignIn).value_or("") != std::to_string(request.Today());
	return signIns;
}

void QuerySignIns(Request &request)
{
	request.Answer(&GSProto::SCMessage::scQuerySignIn) = ThisMonth(request);
}

void SignIn(Request &request)
{
	auto signIns = ThisMonth(request);
	auto &answer = request.Answer(&GSProto::SCMessage::scSignInGetAward);
	if (!signIns.bCanGetAward)
		return;
	signIns.iAccSignIn++;
	request.Save(signIns);
	request.store.Write(request.account, LastSignIn, std::to_string(request.Today()));
	for (const auto &row : request.data.signIns.mSzDataList) {
		if (row->mMonth != signIns.iCurMonth || row->mDay != signIns.iAccSignIn)
			continue;
		for (const Award &award : ReadAwardList(row->mAward))
			answer.szAwadList.emplace_back(GSProto::AwardUnit{award.type, award.id, award.value});
		auto assets = CurrentAssets(request);
		Give(assets, row->mAward);
		PushAssets(request, assets);
	}
}

void QueryLoginDays(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scQuerySevenDayAward);
	answer = request.Load<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC>();
	answer.bIsClickQuery = request.message.csQuerySevenDayAward->bIsClickQuery;
}

// The client adds the rewards of all days up to now that it has not had yet.
void TakeLoginReward(Request &request)
{
	auto days = request.Load<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC>();
	days.szHaveGetAwardList.clear();
	for (int day = 1; day <= days.iHaveLoginDays; day++)
		days.szHaveGetAwardList.push_back(day);
	request.Save(days);
	request.Answer(&GSProto::SCMessage::scSevenDayAwardGet);
}
}

const std::vector<AnswerRule> rewardAnswers = {
	{GSProto::CMD_QUERY_SIGNIN, QuerySignIns},
	{GSProto::CMD_SIGNIN_GETAWARD, SignIn},
	{GSProto::CMD_QUERY_SEVEN_DAYAWARD, QueryLoginDays},
	{GSProto::CMD_SEVEN_DAYAWARD_GETAWARD, TakeLoginReward},
};
