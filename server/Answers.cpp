#include "server/Answers.h"

#include "engine/Log.h"
#include "records/gs_login.h"

#include <map>

namespace {
const AnswerRule *FindRule(int command)
{
	static const std::map<int, AnswerRule> rules = [] {
		std::map<int, AnswerRule> all;
		for (const auto *list : {&loginAnswers, &bindingAnswers, &boardAnswers, &shopAnswers, &mainTaskAnswers,
				 &taskAnswers, &rewardAnswers, &mailAnswers, &peopleAnswers})
			for (const AnswerRule &rule : *list)
				all.emplace(rule.command, rule);
		return all;
	}();
	auto rule = rules.find(command);
	return rule == rules.end() ? nullptr : &rule->second;
}

constexpr auto DiskIsFull = GSProto::ErrorCode(99); // the client has a text for it

void Refuse(Request &request, GSProto::ErrorCode code, const std::string &reason)
{
	LogError("request " + std::to_string(request.message.iCmd) + ": " + reason);
	request.answers.clear();
	request.toOthers.clear();
	auto &answer = request.Push(GSProto::CMD_ERROR_MSG, &GSProto::SCMessage::scErrorMsg);
	answer.strErrorMsg = reason;
	answer.iErrorCode = code;
}

void Answer(Request &request, bool isRefused)
{
	const AnswerRule *rule = FindRule(request.message.iCmd);
	if (!rule)
		throw Refusal(GSProto::en_ErrorCode_SYSERROR, "nobody knows the answer");
	if (request.account.empty() && rule->askers != AnswerRule::Everybody)
		throw Refusal(GSProto::en_ErrorCode_Permission, "not logged in");
	if (!rule->answer)
		return;

	Store::Change change(request.store);
	rule->answer(request);
	if (!isRefused) {
		change.Keep();
		return;
	}
	for (AnyRecord &body : request.bodies)
		if (body.Info().Find("iResult"))
			body.SetNumber("iResult", GSProto::enCommonResult_Fail);
}
}

void AnswerRequest(Request &request, bool isRefused)
{
	const std::string account = request.account;
	try {
		Answer(request, isRefused);
		if (!isRefused)
			return;
	} catch (const Refusal &refusal) {
		Refuse(request, refusal.code, refusal.what());
	} catch (const DiskFull &error) {
		Refuse(request, DiskIsFull, error.what());
	} catch (const std::exception &error) {
		Refuse(request, GSProto::en_ErrorCode_SYSERROR, error.what());
	}
	request.account = account;
}
