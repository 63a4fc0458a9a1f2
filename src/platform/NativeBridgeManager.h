#pragma once

#include "core/QVMonoSignleton.h"
#include "core/SDKMessage.h"

#include <string>
#include <vector>

// What EVENT_GLOBAL_SDK_MSG carries.
struct EventArgs_SDK_Msg {
	SDKMessage mSDKMessage;
};

// Speaks with the app of a distribution channel that the game may be wrapped in. That app, the host, has a sign-in of
// its own, and its answers come as EVENT_GLOBAL_SDK_MSG. In all other builds nothing answers.
class NativeBridgeManager : public QVMonoSignleton<NativeBridgeManager> {
public:
	void SimpleInit();
	void SimpleLogin();
	// Tells the host how the sign-in ended: the account and its token, or a text with the reason.
	void SimpleLoginDone(bool isOk, const std::string &strUUID, const std::string &strToken);
	void SimpleLogout() { Call("e_logout"); }
	void SimpleExit();
	// The host has a payment of its own. What is bought there is delivered as any other purchase.
	void SimplePay(const std::string &strProductID, const std::string &iMoney, const std::string &strName);
	void WeChatShare();
	void SendGameData(const std::string &strUUID, const std::string &sreService, const std::string &strRoleName,
		const std::string &strGrade, const std::string &strDiamond);
	// The name of the channel, as a sign-in service.
	std::string GetChannel();
	std::string GetConfigJsonUrl();

	// What the host answers: parts joined by "#", the first names the answer.
	void OnSimpleRecvMsg(const std::string &msg);

	bool isCallLogin = false;

private:
	bool Call(const std::string &method, const std::vector<std::string> &texts = {});

	DESCRIBED(NativeBridgeManager, Component)
};
