#pragma once

#include "server/Line.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

class Request;
namespace GSProto {
struct GameAccount;
struct SCMessage;
}

// The game server that every player has at home. It listens on this machine only, answers what the game asks, and keeps
// accounts and boards in one file. It works on a thread of its own, so that a test can have it inside its process.
class GameServer {
public:
	struct Settings {
		std::string dataFolder;              // the game's packed data
		std::string file = ":memory:";       // what the server keeps; by itself only for as long as it runs
		int port = 0;                        // 0: the usual one if it is free, or else any other
		int webPort = 0;                     // the same, for the start-up document and the news
		int usualPort = 0, usualWebPort = 0; // 0: none is
		std::function<std::int64_t()> clock; // milliseconds since 1970; the machine's, unless a test has one
		int days = 0;                        // its clock runs so many days ahead
		int level = 1;                       // new players begin there,
		std::string garden;                  // on this map of the home's size; empty for the usual one
		std::string oldestClient;            // "1.11.0": older clients are told to update
		// Whether a sign-in with another service is real. This machine cannot ask there: unless a test has a check,
		// only its own user gets in, who stands in for them all.
		std::function<bool(const GSProto::GameAccount &)> checkSignIn;
	};
	// Ready when this returns. A std::exception when a port is taken or the files cannot be used.
	explicit GameServer(Settings settings, std::shared_ptr<Line> line = std::make_shared<Line>());
	~GameServer();

	int Port() const;
	int WebPort() const;
	// Whether anybody is connected, or about to be.
	bool IsUsed() const;

	// For tests. All of them have taken effect when they return.

	// Changes what an account has, as a request would do it. There is a new one when nobody has this id yet.
	void Arrange(const std::string &account, const std::function<void(Request &)> &change);
	void CutConnections();
	// To everybody who is connected.
	void Push(const GSProto::SCMessage &message);
	// Everybody is cut off, and nobody gets in. Then it is back on the same ports, with what it has kept.
	void Stop();
	void Start();

protected:
	// Runs on the server's thread; returns when it is done.
	void Do(std::function<void()> work) const;

private:
	struct Station;
	std::unique_ptr<Station> mStation;
};
