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

// The connection of one player to the game server: requests come in, answers go out. It works on the server's thread,
// and lives as long as something is under way on it.
class Connection : public std::enable_shared_from_this<Connection> {
public:
	class Server {
	public:
		virtual void Answer(Connection &player, std::string_view request) = 0;
		virtual void Forget(Connection &player) = 0; // it is closed

	protected:
		~Server() = default;
	};

	Connection(Server &server, boost::asio::ip::tcp::socket socket);

	// Begins to receive. Whoever does not log in takes a place that others need, and is cut off after a while.
	void Open();
	void Send(const GSProto::SCMessage &message);
	// The protocol's error message, in place of an answer.
	void Complain(const std::string &reason);
	// What was given to Send before is still sent.
	void CloseWhenSent();
	void Close();

	std::string account;    // empty until it has logged in
	bool hasSpoken = false; // has sent a frame that could be read; until then it may be no game at all

private:
	void Receive();
	void OnReceived(boost::system::error_code error, std::size_t count);
	void SendNext();
	void OnSent(boost::system::error_code error);

	Server &mServer;
	boost::asio::ip::tcp::socket mSocket;
	FrameReader mReader;
	std::array<char, 65536> mBytes;
	std::deque<std::string> mOutgoing; // the first one is being sent
	std::size_t mWaiting = 0;          // bytes
	boost::asio::steady_timer mDeadline{mSocket.get_executor()};
	bool mIsClosing = false;
};
