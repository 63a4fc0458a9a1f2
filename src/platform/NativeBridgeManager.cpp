#include "platform/NativeBridgeManager.h"

#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/services/ChannelHost.h"
#include "ui/UINetTipsSgl.h"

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

void NativeBridgeManager::Call(const std::string &method, const std::vector<std::string> &texts)
{
	try {
		Service<ChannelHost>().Call(method, texts);
	} catch (const std::exception &error) {
		LogError("fail to call " + method + ": " + error.what());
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

std::string NativeBridgeManager::GetChannel()
{
	return BuildSystemConfig::IsChannelBuild() ? Ask("e_channel", "mock") : BuildSystemConfig::BUILD_TARGET;
}

std::string NativeBridgeManager::GetConfigJsonUrl()
{
	const std::string &address = BuildSystemConfig::GAME_SERVER_HOST;
	return BuildSystemConfig::IsChannelBuild() ? Ask("e_config", address) : address;
}

void NativeBridgeManager::OnSimpleRecvMsg(const std::string &msg)
{
	std::vector<std::string> parts = Split(msg, '#');
	parts.resize(std::max<std::size_t>(parts.size(), 5));
	EventArgs_SDK_Msg args;
	SDKMessage &message = args.mSDKMessage;
	message.mSucc = parts[0] != "Login" || parts[1] == "1";
	if (parts[0] == "Login") {
		UINetTipsSgl::Hidden();
		message.mMsgType = enMessageType_Login;
		if (message.mSucc) {
			message.channelKey = parts[2];
			message.userSid = parts[3];
			message.userToken = parts[4];
		}
	} else if (parts[0] == "Logout") {
		message.mMsgType = enMessageType_Logout;
	} else if (parts[0] == "Exit") {
		message.mMsgType = enMessageType_Exit;
	} else {
		LogWarning("the host says " + parts[0] + ", which nobody understands yet");
		return;
	}
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_SDK_MSG, args);
}
