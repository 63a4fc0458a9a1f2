#pragma once

#include "server/Doors.h"
#include "server/WebServer.h"

#include <chrono>
#include <deque>
#include <memory>
#include <optional>

// Passes HTTP requests to the WebServer, one for each connection.
class WebDoor {
public:
	WebDoor(boost::asio::io_context &io, const WebServer &server);

	// See Door::Open.
	int Open(int port, int usual) { return mDoor.Open(port, usual); }
	void Shut() { mDoor.Shut(); }
	// Whether a game has just begun to look for its server.
	bool IsVisited() const;

private:
	struct Visit;
	void Welcome(boost::asio::ip::tcp::socket socket);
	void MakeRoom();
	void Receive(std::shared_ptr<Visit> visit);
	void Answer(std::shared_ptr<Visit> visit);

	const WebServer &mServer;
	Door mDoor;
	std::optional<std::chrono::steady_clock::time_point> mLastVisit;
	std::deque<std::weak_ptr<Visit>> mVisits; // the oldest first
};
