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

// Where the game meets its server: whoever wants something sends a CSMessage, and every answer reaches all listeners,
// which pick what is theirs by its command number.
//
//     PBNetworkWrapper::mRecvEvent.Add(Bind<&BagSystem::OnBagSystemRecvPackage>(this));
//
// All listeners run on the main thread.
class PBNetworkWrapper {
public:
	// Begins to listen to the transport. The login manager calls it at the start.
	static void Init();
	// Listens to a server on the WebSocketManager, too. The game's servers do not need it.
	static void InitWebSocket();
	static void Connect(const std::string &host, int port);
	// The message is sent with the next RunNetwork. False when it cannot be, as it is too long or too much is waiting.
	static bool SendData(const GSProto::CSMessage &message);

	inline static Multicast<const GSProto::SCMessage &> mRecvEvent;
	// Hands a message to all listeners, as if it had come from the server. If one throws, the others still get it.
	static void Tell(const GSProto::SCMessage &message);
	// As in QVNetworkManager.
	inline static Multicast<bool> mConnectEvent;
	inline static Multicast<> mCloseEvent;

	// The battle's own messages; see BattleMessages.h.
	inline static Multicast<const ReplicateMsg &> mReplicateEvent;
	inline static Multicast<const BulletListMsg &> mBulletAppearEvent;
	inline static Multicast<const BulletListMsg &> mBulletMoveEvent;
	inline static Multicast<const BulletHitInfoMsg &> mBulletDisappearEvent;
};
