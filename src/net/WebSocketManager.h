#pragma once

#include "engine/Handler.h"

#include <string>
#include <string_view>

// A WebSocket connection, for servers that need one. There is only one at a time. Only for the main thread.
class WebSocketManager {
public:
	// Connects to "ws://host:port/path". Drops the old connection.
	static void Connect(std::string_view uri);
	static void SendData(std::string_view message);
	// To be called in every frame. All events below are raised in it.
	static void Update();
	static void Close();

	// Raised after a connect, with the reason when it has failed, otherwise with an empty text.
	inline static Multicast<const std::string &> mConnectResultEvent;
	inline static Multicast<std::string_view> mReceiveEvent;
	// Raised when the connection was lost.
	inline static Multicast<> mErrorEvent;
};
