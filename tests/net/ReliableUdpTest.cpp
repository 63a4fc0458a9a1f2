#include "net/ReliableUdp.h"

#include <gtest/gtest.h>

#include <random>

namespace {
// A connection that loses every fifth datagram, doubles some, and lets others overtake.
class BadLine {
public:
	void Carry(std::vector<std::string> datagrams, ReliableUdp &to)
	{
		for (std::string &datagram : datagrams) {
			if (mRandom() % 10 == 0)
				mUnderWay.push_back(datagram);
			if (mRandom() % 5 != 0)
				mUnderWay.push_back(std::move(datagram));
		}
		std::shuffle(mUnderWay.begin(), mUnderWay.end(), mRandom);
		for (std::size_t late = mUnderWay.size() / 3; mUnderWay.size() > late; mUnderWay.pop_back())
			to.Input(mUnderWay.back());
	}

private:
	inline static std::mt19937 mRandom{1}; // gives other numbers when the test is repeated
	std::vector<std::string> mUnderWay;
};

std::string Message(int number)
{
	return std::to_string(number) + std::string(number * 37 % 1300, '.');
}
}

TEST(ReliableUdp, EverythingArrivesInOrderOverABadLine)
{
	ReliableUdp client, server;
	BadLine out, back;
	std::string sent, received;
	int next = 0;
	for (int tick = 0; tick < 20'000 && (next < 500 || received.size() < sent.size()); tick++) {
		if (next < 500 && client.Send(Message(next)))
			sent += Message(next++);
		out.Carry(client.Update(1), server);
		back.Carry(server.Update(1), client);
		while (auto message = server.Receive())
			received += *message;
	}
	EXPECT_EQ(next, 500);
	EXPECT_TRUE(received == sent);
	EXPECT_FALSE(client.IsBroken() || server.IsBroken());

	client.Input(ReliableUdp::CloseDatagram());
	EXPECT_TRUE(client.IsBroken());
}
