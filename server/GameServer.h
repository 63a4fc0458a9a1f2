#pragma once

#include "server/Line.h"
#include "server/Settings.h"

#include <functional>
#include <memory>
#include <string>

class Request;
namespace GSProto {
struct SCMessage;
}

// The game server that every player has at home. It listens on this machine only, answers what the game asks, and keeps
// accounts and boards in one file. It works on a thread of its own, so that a test can have it inside its process.
class GameServer {
public:
	using Settings = ServerSettings;
	// Starts the server, which is ready when this returns. Throws a std::exception when a port is taken or the files
	// cannot be used.
	explicit GameServer(const Settings &settings, std::shared_ptr<Line> line = std::make_shared<Line>());
	~GameServer();

	int Port() const;
	int WebPort() const;
	// Returns whether anybody is connected, or has just asked the web port where to connect.
	bool IsUsed() const;

	// The rest is for tests. Each call has taken effect when it returns.

	// Calls a function that may change an account as a request would. Makes the account first if nobody has this id
	// yet.
	void Arrange(const std::string &account, const std::function<void(Request &)> &change);
	void CutConnections();
	// Sends a message to everybody who is connected.
	void Push(const GSProto::SCMessage &message);
	// Stop closes all connections, and lets nobody in. Start opens the same ports again; all gardens are still there.
	void Stop();
	void Start();

protected:
	// Runs a function on the server's thread, and returns when it is done.
	void Do(std::function<void()> work) const;

private:
	struct Station;
	std::unique_ptr<Station> mStation;
};
