#include "engine/Ping.h"

#include "engine/MainQueue.h"

#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

TEST(Ping, MeasuresSeveralServersAtOnce)
{
	const int server = socket(AF_INET, SOCK_STREAM, 0);
	listen(server, 8); // at a free port
	sockaddr_in place{};
	socklen_t size = sizeof(place);
	getsockname(server, reinterpret_cast<sockaddr *>(&place), &size);
	const int port = ntohs(place.sin_port);

	// "127.1" is looked up like a name, but resolves even where the hosts file is missing.
	const Ping here("127.0.0.1", port), byName("127.1", port), nowhere("no such name", port);
	EXPECT_FALSE(here.IsDone());
	EXPECT_EQ(here.Milliseconds(), -1);
	while (!here.IsDone() || !byName.IsDone() || !nowhere.IsDone()) {
		RunMainQueue();
		std::this_thread::yield();
	}
	EXPECT_THAT(here.Milliseconds(), testing::AllOf(testing::Ge(0), testing::Lt(1000)));
	EXPECT_THAT(byName.Milliseconds(), testing::AllOf(testing::Ge(0), testing::Lt(1000)));
	EXPECT_EQ(nowhere.Milliseconds(), -1);
	close(server);
}

TEST(Ping, AScriptTakesThePlaceOfTheNetwork)
{
	std::optional<int> slow;
	SetPingScript([&](const std::string &address, int port) { return address == "slow" ? slow : std::optional(port); });
	const Ping fast("fast", 35), late("slow", 0);
	EXPECT_FALSE(fast.IsDone());
	RunMainQueue();
	EXPECT_EQ(fast.Milliseconds(), 35);
	EXPECT_FALSE(late.IsDone());
	slow = 80;
	RunMainQueue();
	EXPECT_TRUE(late.IsDone());
	EXPECT_EQ(late.Milliseconds(), 80);
	SetPingScript({});
}
