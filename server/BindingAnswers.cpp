#include "net/HomeUser.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "server/Account.h"
#include "server/Binding.h"

// Answers to requests that bind an account to the sign-in of another service, or delete an account.

namespace {
// The store keeps the bindings under this name, as if it were an account.
constexpr std::string_view Bindings = "bindings";

// Returns the service and the player's id there, as one text; empty for a guest.
std::string SignInOf(const GSProto::GameAccount &account)
{
	switch (account.iAccountType) {
	case GSProto::enAccountType_GOOGLE:
		return "google*" + account.googleAccount->strID;
	case GSProto::enAccountType_GAMECENTER:
		return "apple*" + account.gameCenterAccount->strPlayerID;
	case GSProto::enAccountType_CUSTOM:
		return account.customAccount->channelKey + "*" + account.customAccount->userSid;
	}
	return "";
}

// Returns whether this is the sign-in of this machine's own user, who stands in for all services (see net/HomeUser.h).
// His id alone is not enough: the token must be his, too.
bool IsOwnUser(const GSProto::GameAccount &signedIn)
{
	switch (signedIn.iAccountType) {
	case GSProto::enAccountType_GOOGLE:
		return IsHomeUser(signedIn.googleAccount->strID, signedIn.googleAccount->strIDToken);
	case GSProto::enAccountType_GAMECENTER:
		return IsHomeUser(signedIn.gameCenterAccount->strPlayerID, signedIn.gameCenterAccount->strAccessToken);
	case GSProto::enAccountType_CUSTOM:
		return IsHomeUser(signedIn.customAccount->userSid, signedIn.customAccount->userToken);
	}
	return false;
}

void QueryBinding(Request &request)
{
	const GSProto::GameAccount &signedIn = *request.message.queryBindAccount->account;
	auto &answer = request.Answer(&GSProto::SCMessage::scQueryBindAccount);
	if (!IsSignInReal(request, signedIn)) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	auto bound = BoundAccount(request, signedIn);
	answer.bAccountHaveData = bound && *bound != request.account;
	if (!answer.bAccountHaveData)
		return;
	std::string own = std::exchange(request.account, *bound);
	auto assets = request.Load<GSProto::AccountAssets>();
	answer.netAccountSegment = request.Load<GSProto::AccountSegment>();
	answer.iPlayerExp = assets.iArenaMoney;
	answer.iPlayerDiamond = assets.iDiamond;
	answer.iPlayerGold = assets.iGold;
	request.account = own;
}

void BindAccount(Request &request)
{
	const GSProto::GameAccount &wanted = *request.message.reqBindAccount->account;
	auto &answer = request.Answer(&GSProto::SCMessage::scBindAccount);
	if (SignInOf(wanted).empty() || !IsSignInReal(request, wanted)) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	KeepBinding(request, wanted);
	answer.account = wanted;
	answer.account->strUUID = request.account;
	answer.segment = request.Load<GSProto::AccountSegment>();
	answer.assets = CurrentAssets(request);
}

void DeleteAccount(Request &request)
{
	request.store.Forget(request.account);
	request.account.clear();
	request.Answer(&GSProto::SCMessage::scRsDelaccount).iResult = GSProto::enCommonResult_OK;
}
}

bool IsSignInReal(const Request &request, const GSProto::GameAccount &signedIn)
{
	const auto &check = request.data.settings.checkSignIn;
	return SignInOf(signedIn).empty() || (check ? check(signedIn) : IsOwnUser(signedIn));
}

std::optional<std::string> BoundAccount(const Request &request, const GSProto::GameAccount &signedIn)
{
	const std::string signIn = SignInOf(signedIn);
	auto account = signIn.empty() ? signedIn.strUUID : request.store.Read(Bindings, signIn);
	return account && AccountExists(request, *account) ? account : std::nullopt;
}

void KeepBinding(Request &request, const GSProto::GameAccount &signedIn)
{
	if (const std::string signIn = SignInOf(signedIn); !signIn.empty())
		request.store.Write(Bindings, signIn, request.account);
}

const std::vector<AnswerRule> bindingAnswers = {
	{GSProto::CMD_QUERY_BINDACCOUNT, QueryBinding},
	{GSProto::CMD_DO_BINDACCOUNT, BindAccount},
	{GSProto::CMD_RS_DELACCOUNT, DeleteAccount},
};
