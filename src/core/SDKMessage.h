#pragma once

#include <string>

// What a distribution channel's app answers.
enum enMessageType {
	enMessageType_Default,
	enMessageType_Init,
	enMessageType_Login,
	enMessageType_Logout,
	enMessageType_Exit,
	enMessageType_Pay,
};

// Such an answer, as EVENT_GLOBAL_SDK_MSG carries it. The token opens the account: it never goes into the log.
struct SDKMessage {
	bool mSucc = false;
	std::string mMsg;
	enMessageType mMsgType = enMessageType_Default;
	std::string channelKey;
	std::string userSid;
	std::string userToken;
};
