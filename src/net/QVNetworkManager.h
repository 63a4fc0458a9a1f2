#pragma once

#include "engine/Handler.h"

#include <string>
#include <string_view>

enum enSocketState {
	enSocketState_Begin, // nothing started since the program began
	enSocketState_Connecting,
	enSocketState_Connected,
	enSocketState_Error, // the connect failed, or the connection was lost
};

// The one connection to the game servers. Bytes come in on a thread of its own while the game draws, and RunNetwork
// hands them over, so all listeners run on the main thread; they may send, close and connect. It never connects again
// by itself: the login manager sees to that. Messages go through PBNetworkWrapper, not through here.
class QVNetworkManager {
public:
	// Leaves the old connection, with all it has not sent or handed over yet. The outcome comes as mConnectedEvent.
	// Without a host it only leaves the old one.
	static void Connect(const std::string &host, int port);
	// Sent with the next RunNetwork, or the first one after a connect that is under way. What does not fit is dropped
	// whole: false, and the log says so. `isAnswered`: whether an answer will come, for programs that play fast (see
	// ExpectAnswers).
	static bool SendData(std::string_view frame, bool isAnswered = true);
	// Once a frame: tells of a connect or a loss, hands over what has arrived, sends what waits.
	static void RunNetwork();
	// For a regular end of the game: sends all that waits, so that it arrives even after the program is gone. When a
	// connection ends in any other way, all that it still holds is dropped: a late request would reach the server after
	// the next sign-in, and be carried out twice.
	static void SendLast();
	// Ends the connection without waiting. The state stays as it was, so after a failure the next RunNetwork tells of
	// that again.
	static void Close();
	// Ends a connect that is still under way, as if it had failed. How long one may take is for the caller to say.
	static void OnConnectTimeout();
	static enSocketState GetSocketState();

	// True once connected; false once for each connect that failed and for each connection that was lost.
	inline static Multicast<bool> mConnectedEvent;
	inline static Multicast<std::string_view> mReceiveEvent;
	// The connection was lost, or a connect could not even be started.
	inline static Multicast<> mClosedEvent;
	// A connect could not even be started, so no mConnectedEvent follows: the login manager measures its zones again.
	inline static Multicast<> mNotStartedEvent;
};
