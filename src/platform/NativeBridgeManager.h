#pragma once

#include "core/QVMonoSignleton.h"
#include "core/SDKMessage.h"

#include <string>
#include <vector>

// The argument of EVENT_GLOBAL_SDK_MSG.
struct EventArgs_SDK_Msg {
	SDKMessage mSDKMessage;
};

// Calls the app of a distribution channel in which the game may run. That app, the host, has its own sign-in, and its
// answers are raised as EVENT_GLOBAL_SDK_MSG. In all other builds there is no host, and no answer.
class NativeBridgeManager : public QVMonoSignleton<NativeBridgeManager> {
public:
	void SimpleInit();
	void SimpleLogin();
	// Tells the host the result of the sign-in: the account and its token, or a text with the reason of a failure.
	void SimpleLoginDone(bool isOk, const std::string &strUUID, const std::string &strToken);
	void SimpleLogout() { Call("e_logout"); }
	void SimpleExit();
	// Starts the host's own payment. What is bought there is delivered like any other purchase.
	void SimplePay(const std::string &strProductID, const std::string &iMoney, const std::string &strName);
	void WeChatShare();
	void SendGameData(const std::string &strUUID, const std::string &sreService, const std::string &strRoleName,
		const std::string &strGrade, const std::string &strDiamond);
	// Returns the name of the channel, which is also that of its sign-in service.
	std::string GetChannel();
	std::string GetConfigJsonUrl();

	// Called by the host with an answer: parts joined by "#", of which the first names the answer.
	void OnSimpleRecvMsg(const std::string &msg);

	bool isCallLogin = false;

private:
	bool Call(const std::string &method, const std::vector<std::string> &texts = {});

	DESCRIBED(NativeBridgeManager, Component)
};
