#pragma once

#include <string>

// The kinds of answers of a distribution channel's app.
enum enMessageType {
	enMessageType_Default,
	enMessageType_Init,
	enMessageType_Login,
	enMessageType_Logout,
	enMessageType_Exit,
	enMessageType_Pay,
};

// An answer of a distribution channel's app, as EVENT_GLOBAL_SDK_MSG carries it. userToken opens the account: it must
// never be logged.
struct SDKMessage {
	bool mSucc = false;
	std::string mMsg;
	enMessageType mMsgType = enMessageType_Default;
	std::string channelKey;
	std::string userSid;
	std::string userToken;
};
