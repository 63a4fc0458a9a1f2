#pragma once

#include "engine/Handler.h"

#include <string>
#include <string_view>

// A connection for servers that are reached by WebSocket. One at a time; main thread.
class WebSocketManager {
public:
	// "ws://host:port/path". Leaves the old connection.
	static void Connect(std::string_view uri);
	static void SendData(std::string_view message);
	// Once a frame: all events below are raised in here.
	static void Update();
	static void Close();

	// Why the connect failed; empty when it did not.
	inline static Multicast<const std::string &> mConnectResultEvent;
	inline static Multicast<std::string_view> mReceiveEvent;
	// The connection was lost.
	inline static Multicast<> mErrorEvent;
};
