#pragma once

#include "core/QVMonoSignleton.h"
#include "core/SDKMessage.h"

#include <string>
#include <vector>

// What EVENT_GLOBAL_SDK_MSG carries.
struct EventArgs_SDK_Msg {
	SDKMessage mSDKMessage;
};

// Speaks with the app of a distribution channel that the game may be wrapped in. It has a sign-in of its own, and its
// answers come as EVENT_GLOBAL_SDK_MSG. In all other builds nobody is there.
class NativeBridgeManager : public QVMonoSignleton<NativeBridgeManager> {
public:
	void SimpleInit();
	void SimpleLogin();
	// Tells the host how the sign-in ended: the account and its token, or a text with the reason.
	void SimpleLoginDone(bool isOk, const std::string &strUUID, const std::string &strToken);
	void SimpleExit();
	// By this name the channel signs in.
	std::string GetChannel();
	std::string GetConfigJsonUrl();

	// What the host answers: parts joined by "#", the first names the answer.
	void OnSimpleRecvMsg(const std::string &msg);

	bool isCallLogin = false;

private:
	void Call(const std::string &method, const std::vector<std::string> &texts = {});

	DESCRIBED(NativeBridgeManager, Component)
};
