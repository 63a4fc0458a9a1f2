#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

// A measurement of how long a server takes to answer. It runs in the background, and several may run at once: make one,
// ask in later frames whether it is done, and read the time.
class Ping {
public:
	// The port is only used where programs may not send pings. Then the time to connect to it is measured.
	Ping(const std::string &address, int port);

	bool IsDone() const;
	// Returns -1 until the measurement is done, and when there was no answer.
	int Milliseconds() const;

	struct Result;

private:
	std::shared_ptr<const Result> mResult;
};

// For tests: a function that takes the place of the network. It is called in every later frame until it returns a time;
// -1 means no answer.
using PingScript = std::function<std::optional<int>(const std::string &address, int port)>;
void SetPingScript(PingScript script);
