#include "platform/NativeBridgeManager.h"

#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/services/ChannelHost.h"
#include "platform/IAPTools.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>

DESCRIBE(NativeBridgeManager, OnSimpleRecvMsg)

namespace {
std::string Ask(const std::string &method, const std::string &otherwise)
{
	try {
		return Service<ChannelHost>().CallForText(method, {});
	} catch (const std::exception &error) {
		LogError("fail to call " + method + ": " + error.what());
		return otherwise;
	}
}
}

bool NativeBridgeManager::Call(const std::string &method, const std::vector<std::string> &texts)
{
	try {
		Service<ChannelHost>().Call(method, texts);
		return true;
	} catch (const std::exception &error) {
		LogError("fail to call " + method + ": " + error.what());
		return false;
	}
}

void NativeBridgeManager::SimpleInit()
{
	Call("e_init");
	isCallLogin = false;
}

void NativeBridgeManager::SimpleLogin()
{
	UINetTipsSgl::Show();
	isCallLogin = true;
	Call("e_login");
}

void NativeBridgeManager::SimpleLoginDone(bool isOk, const std::string &strUUID, const std::string &strToken)
{
	const std::vector<std::string> parts = Split(strUUID, '*');
	const bool hasPrefix = parts.size() >= 2 && parts[0] == GetChannel();
	Call("e_logindone", {isOk ? "1" : "0", hasPrefix ? parts[1] : strUUID, strToken});
}

void NativeBridgeManager::SimpleExit()
{
	Call("e_exit");
}

void NativeBridgeManager::SimplePay(
	const std::string &strProductID, const std::string &iMoney, const std::string &strName)
{
	if (!BuildSystemConfig::IsChannelBuild())
		return;
	const std::string order = "ODR_" + Preferences::GetText(LocalConstKey::UserUUID) + "_" + strProductID + "_" +
							  ToText(DateTime::UtcNow().SecondsSince(DateTime::UnixStart()));
	UINetTipsSgl::Show();
	if (!Call("e_pay", {strProductID, iMoney, order, strName}))
		UINetTipsSgl::Hidden();
}

void NativeBridgeManager::WeChatShare()
{
	if (BuildSystemConfig::IsChannelBuild())
		Call("e_share");
}

void NativeBridgeManager::SendGameData(const std::string &strUUID, const std::string &sreService,
	const std::string &strRoleName, const std::string &strGrade, const std::string &strDiamond)
{
	if (BuildSystemConfig::IsChannelBuild())
		Call("e_gamedata", {strUUID, sreService, strRoleName, strGrade, strDiamond});
}

std::string NativeBridgeManager::GetChannel()
{
	return BuildSystemConfig::IsChannelBuild() ? Ask("e_channel", "mock") : BuildSystemConfig::BUILD_TARGET;
}

std::string NativeBridgeManager::GetConfigJsonUrl()
{
	const std::string &address = BuildSystemConfig::GAME_SERVER_HOST;
	return BuildSystemConfig::IsChannelBuild() ? Ask("e_config", address) : address;
}

// Raises an answer of the host as an event. An answer with too few parts counts as a failure.
void NativeBridgeManager::OnSimpleRecvMsg(const std::string &msg)
{
	struct Reply {
		const char *name;
		enMessageType type;
		std::size_t parts; // how many parts a successful answer has
	};
	constexpr Reply replies[] = {{"Login", enMessageType_Login, 5}, {"Logout", enMessageType_Logout, 1},
		{"Exit", enMessageType_Exit, 1}, {"Pay", enMessageType_Pay, 5}};
	std::vector<std::string> parts = Split(msg, '#');
	const auto *reply = std::ranges::find(replies, parts[0], &Reply::name);
	if (reply == std::end(replies))
		return LogWarning("the host says something that nobody understands");
	parts.resize(reply->parts); // further parts are not for the game
	const bool hasResult = reply->parts > 1;
	const bool isOk = !hasResult || (parts[1] == "1" && std::ranges::none_of(parts, &std::string::empty));
	if (hasResult)
		UINetTipsSgl::Hidden();
	EventArgs_SDK_Msg args{{.mSucc = isOk, .mMsgType = reply->type}};
	if (reply->type == enMessageType_Login && isOk) {
		args.mSDKMessage.channelKey = parts[2];
		args.mSDKMessage.userSid = parts[3];
		args.mSDKMessage.userToken = parts[4];
	}
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_SDK_MSG, args);
	if (reply->type == enMessageType_Pay && isOk)
		IAPTools::GetInstance().ProcessPurchase(parts[2], parts[3], parts[4]);
}
