#pragma once

#include "records/gs_message.h"
#include "support/Peer.h"

#include <vector>

// The other end of the game's link in the hands of a test: it reads what the game asks, and says what the test wants.
//
//     bag.SendBagItemInfo(apple, 1, use, {});
//     EXPECT_EQ(server.Sent(GSProto::CMD_ITEMBAG).csItemBag->iItemID, apple);
class ScriptedServer {
public:
	// The game is connected when this returns.
	ScriptedServer();

	// What the game has sent since the last call.
	std::vector<GSProto::CSMessage> Sent();
	std::vector<int> SentCommands();
	// The last request with this command; an empty one when there was none.
	GSProto::CSMessage Sent(int command);
	// Sends an answer. The game has heard it when this returns.
	void Say(const GSProto::SCMessage &message);

private:
	Peer mPeer;
	bool mHasHeard = false;
};
