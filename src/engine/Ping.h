#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

// How long a server takes to answer. Pings run in the background, as many at once as there are servers to compare:
// make one, ask in later frames whether it is done, and read the time.
class Ping {
public:
	// The port is only used where this machine does not let programs send pings: then it is the time to connect there.
	Ping(const std::string &address, int port);

	bool IsDone() const;
	// -1 until it is done, and when there was no answer.
	int Milliseconds() const;

	struct Result;

private:
	std::shared_ptr<const Result> mResult;
};

// Takes the place of the network, for tests. It is asked in every later frame until it gives a time; -1 is no answer.
using PingScript = std::function<std::optional<int>(const std::string &address, int port)>;
void SetPingScript(PingScript script);
