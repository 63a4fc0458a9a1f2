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
	// Ready when this returns. A std::exception when a port is taken or the files cannot be used.
	explicit GameServer(const Settings &settings, std::shared_ptr<Line> line = std::make_shared<Line>());
	~GameServer();

	int Port() const;
	int WebPort() const;
	// Whether anybody is connected, or about to be.
	bool IsUsed() const;

	// The rest is for tests. Each call has taken effect when it returns.

	// Changes what an account has, as a request would do it. The account is made if nobody has this id yet.
	void Arrange(const std::string &account, const std::function<void(Request &)> &change);
	void CutConnections();
	// To everybody who is connected.
	void Push(const GSProto::SCMessage &message);
	// Stop cuts everybody off, and nobody gets in. Start opens the same ports again, with all that was kept.
	void Stop();
	void Start();

protected:
	// Runs on the server's thread; returns when it is done.
	void Do(std::function<void()> work) const;

private:
	struct Station;
	std::unique_ptr<Station> mStation;
};
