#pragma once

#include "engine/Handler.h"

#include <string>
#include <string_view>

enum enSocketState {
	enSocketState_Begin, // nothing has been started in this run
	enSocketState_Connecting,
	enSocketState_Connected,
	enSocketState_Error, // the connect failed, or the connection was lost
};

// The only connection to the game servers. Bytes are received on a separate thread, and RunNetwork passes them on, so
// all listeners run on the main thread; they may send, close and connect. There is no automatic reconnect: the login
// manager does that. Messages go through PBNetworkWrapper, not through this class.
class QVNetworkManager {
public:
	// Drops the old connection, with all that it has not sent or passed on yet, and connects to a server. The outcome
	// comes as mConnectedEvent. Without a host, only drops the old connection.
	static void Connect(const std::string &host, int port);
	// Queues a frame, which is sent with the next RunNetwork, or with the first one after a connect that is under way.
	// Returns false, and logs an error, when the frame does not fit; then no part of it is sent. `isAnswered`: whether
	// an answer will come, for programs that play fast (see ExpectAnswers).
	static bool SendData(std::string_view frame, bool isAnswered = true);
	// To be called in every frame: reports a connect or a loss, passes on what has arrived, and sends what waits.
	static void RunNetwork();
	// To be called at a regular end of the game: sends all that waits, so that it arrives even after the program has
	// ended. When a connection ends in any other way, its unsent data is dropped: a late request would reach the server
	// after the next sign-in, and be carried out twice.
	static void SendLast();
	// Ends the connection without waiting. The state stays as it was, so after a failure the next RunNetwork reports
	// the failure again.
	static void Close();
	// Ends a connect that is still under way, as if it had failed. The caller decides how long a connect may take.
	static void OnConnectTimeout();
	static enSocketState GetSocketState();
	// Whether there is a connection, or a connect is under way.
	static bool IsLinked();

	// Raised with true after a connect, and with false once for each failed connect and each lost connection.
	inline static Multicast<bool> mConnectedEvent;
	inline static Multicast<std::string_view> mReceiveEvent;
	// Raised when the connection was lost, or when a connect could not even be started.
	inline static Multicast<> mClosedEvent;
	// Raised when a connect could not even be started, so that no mConnectedEvent follows. The login manager then
	// measures its zones again.
	inline static Multicast<> mNotStartedEvent;
};
