#pragma once

#include "engine/Handler.h"

#include <string>

struct BulletHitInfoMsg;
struct BulletListMsg;
struct ReplicateMsg;

namespace GSProto {
struct CSMessage;
struct SCMessage;
}

// Sends messages to the game server and receives its answers. Senders pass a CSMessage to SendData; every answer goes
// to all listeners, which pick out theirs by the command number.
//
//     PBNetworkWrapper::mRecvEvent.Add(Bind<&BagSystem::OnBagSystemRecvPackage>(this));
//
// All listeners run on the main thread.
class PBNetworkWrapper {
public:
	// Starts to listen to QVNetworkManager. The login manager calls this at the start.
	static void Init();
	// Also listens to a server on the WebSocketManager. The game's servers do not need this.
	static void InitWebSocket();
	static void Connect(const std::string &host, int port);
	// Queues a message for the next RunNetwork. Returns false when it is too long, or too much is waiting.
	static bool SendData(const GSProto::CSMessage &message);

	inline static Multicast<const GSProto::SCMessage &> mRecvEvent;
	// Passes a message to all listeners, as if it had come from the server. If one throws, the others still get it.
	static void Tell(const GSProto::SCMessage &message);
	// The same events as in QVNetworkManager.
	inline static Multicast<bool> mConnectEvent;
	inline static Multicast<> mCloseEvent;

	// The battle's messages; see BattleMessages.h.
	inline static Multicast<const ReplicateMsg &> mReplicateEvent;
	inline static Multicast<const BulletListMsg &> mBulletAppearEvent;
	inline static Multicast<const BulletListMsg &> mBulletMoveEvent;
	inline static Multicast<const BulletHitInfoMsg &> mBulletDisappearEvent;
};
