#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>

#include "server/GameData.h"

#include <chrono>
#include <deque>
#include <memory>
#include <optional>
#include <string>

// What the game reads from the web when it starts: which servers there are, and the news; and the pages that it opens
// in the player's browser.
class WebServer {
public:
	WebServer(boost::asio::io_context &io, const GameData &data) : mData(data), mAcceptor(io), mPause(io) {}

	// Gives the port, see Listen.
	int Open(int port, int usual, int gamePort);
	void Shut();
	// Whether a game has just begun to look for its server.
	bool IsVisited() const;

private:
	struct Visit;
	void Accept();
	void Serve(boost::asio::ip::tcp::socket socket);
	void MakeRoom();

	void Answer(Visit &visit) const;
	std::string Words(const std::string &address, const std::string &language) const;
	std::string AnswerForm(std::string_view address, const std::string &form) const;

	const GameData &mData;
	boost::asio::ip::tcp::acceptor mAcceptor;
	boost::asio::steady_timer mPause; // after a connection that could not be made
	std::string mStartDocument;
	std::optional<std::chrono::steady_clock::time_point> mLastVisit;
	std::deque<std::weak_ptr<Visit>> mVisits; // the first one came first
};
