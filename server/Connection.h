#pragma once

#include "net/FrameReader.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>

#include <array>
#include <deque>
#include <memory>
#include <string>
#include <string_view>

namespace GSProto {
struct SCMessage;
}

// The connection of one player to the game server: requests come in, answers go out. It works on the server's thread.
// Its pending reads, writes and timers keep it alive.
class Connection : public std::enable_shared_from_this<Connection> {
public:
	class Server {
	public:
		virtual void Answer(Connection &player, std::string_view request) = 0;
		virtual void Forget(Connection &player) = 0; // called when the connection is closed

	protected:
		~Server() = default;
	};

	Connection(Server &server, boost::asio::ip::tcp::socket socket);

	// Starts to receive. If nobody logs in within a minute, the connection is closed, as it takes a place that others
	// need.
	void Open();
	void Send(const GSProto::SCMessage &message);
	// Sends the protocol's error message in place of an answer, and logs the reason.
	void Complain(const std::string &reason);
	// Closes the connection after everything that was given to Send has been sent.
	void CloseWhenSent();
	void Close();

	std::string account;    // empty until the player has logged in
	bool hasSpoken = false; // whether the client has sent a readable frame; until then it may be no game at all

private:
	void Receive();
	void OnReceived(boost::system::error_code error, std::size_t count);
	void SendNext();
	void OnSent(boost::system::error_code error);

	Server &mServer;
	boost::asio::ip::tcp::socket mSocket;
	FrameReader mReader;
	std::array<char, 65536> mBytes;
	std::deque<std::string> mOutgoing; // frames; the first one is being sent
	std::size_t mWaiting = 0;          // the bytes in mOutgoing
	boost::asio::steady_timer mDeadline{mSocket.get_executor()};
	bool mIsClosing = false;
};
