#include "engine/Ping.h"

#include "engine/MainQueue.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/ip_icmp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cmath>
#include <thread>

struct Ping::Result {
	bool isDone = false;
	int milliseconds = -1;
};

namespace {
constexpr int LongestPing = 2000;
constexpr int NoAnswer = -1;

PingScript pingScript;

class Socket {
public:
	Socket(int kind, int protocol) : mFile(socket(AF_INET, kind | SOCK_NONBLOCK | SOCK_CLOEXEC, protocol)) {}
	~Socket()
	{
		if (mFile >= 0)
			close(mFile);
	}
	Socket(const Socket &) = delete;
	Socket &operator=(const Socket &) = delete;
	operator int() const { return mFile; }

	bool Connect(const sockaddr_in &place)
	{
		return connect(mFile, reinterpret_cast<const sockaddr *>(&place), sizeof(place)) == 0 || errno == EINPROGRESS;
	}
	bool WaitFor(short event)
	{
		pollfd wanted{mFile, event, 0};
		return poll(&wanted, 1, LongestPing) == 1;
	}

private:
	int mFile;
};

class Stopwatch {
public:
	int Milliseconds() const
	{
		return std::lround(
			std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - mBegin).count());
	}

private:
	std::chrono::steady_clock::time_point mBegin = std::chrono::steady_clock::now();
};

std::optional<sockaddr_in> Resolve(const std::string &address)
{
	const addrinfo wanted{.ai_family = AF_INET, .ai_socktype = SOCK_STREAM};
	addrinfo *found = nullptr;
	if (getaddrinfo(address.c_str(), nullptr, &wanted, &found) != 0)
		return {};
	sockaddr_in place = *reinterpret_cast<sockaddr_in *>(found->ai_addr);
	freeaddrinfo(found);
	return place;
}

// Returns the time that a ping takes, or nothing where programs may not send pings.
std::optional<int> TimeOfEcho(const sockaddr_in &place)
{
	Socket socket(SOCK_DGRAM, IPPROTO_ICMP);
	const icmphdr request{.type = ICMP_ECHO};
	Stopwatch time;
	if (socket < 0 || !socket.Connect(place) || send(socket, &request, sizeof(request), 0) < 0)
		return {};
	icmphdr reply{};
	if (!socket.WaitFor(POLLIN) || recv(socket, &reply, sizeof(reply), 0) < ssize_t(sizeof(reply)))
		return NoAnswer;
	return reply.type == ICMP_ECHOREPLY ? time.Milliseconds() : NoAnswer;
}

int TimeToConnect(sockaddr_in place, int port)
{
	place.sin_port = htons(port);
	Socket socket(SOCK_STREAM, 0);
	Stopwatch time;
	if (socket < 0 || !socket.Connect(place) || !socket.WaitFor(POLLOUT))
		return NoAnswer;
	int error = 0;
	socklen_t size = sizeof(error);
	getsockopt(socket, SOL_SOCKET, SO_ERROR, &error, &size);
	return error == 0 ? time.Milliseconds() : NoAnswer;
}

int Measure(const std::string &address, int port)
{
	std::optional<sockaddr_in> place = Resolve(address);
	if (!place)
		return NoAnswer;
	std::optional<int> echo = TimeOfEcho(*place);
	return echo ? *echo : TimeToConnect(*place, port);
}

void AskPingScript(std::weak_ptr<Ping::Result> result, const std::string &address, int port)
{
	CallOnMain([=] {
		auto asked = result.lock();
		if (!asked || !pingScript)
			return;
		if (std::optional<int> milliseconds = pingScript(address, port))
			*asked = {true, *milliseconds};
		else
			AskPingScript(result, address, port);
	});
}
}

Ping::Ping(const std::string &address, int port)
{
	auto result = std::make_shared<Result>();
	mResult = result;
	if (pingScript) {
		AskPingScript(result, address, port);
		return;
	}
	// Each ping has a thread of its own, as looking up a server's name may take long and cannot be cancelled.
	ExpectAnswers();
	std::thread([=] {
		const int milliseconds = Measure(address, port);
		CallOnMain([=] {
			AnswerHasCome();
			*result = {true, milliseconds};
		});
	}).detach();
}

bool Ping::IsDone() const
{
	return mResult->isDone;
}

int Ping::Milliseconds() const
{
	return mResult->milliseconds;
}

void SetPingScript(PingScript newScript)
{
	pingScript = std::move(newScript);
}
