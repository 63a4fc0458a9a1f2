#include "net/QVNetworkManager.h"

#include "engine/Object.h"
#include "engine/World.h"
#include "net/NetworkRunner.h"
#include "support/Patience.h"
#include "support/Peer.h"

#include <gmock/gmock.h>

#include <future>

using testing::ElementsAre;
using testing::IsEmpty;

// The real link to a peer on this machine, pumped by hand.
class Link : public testing::Test {
protected:
	Link()
	{
		QVNetworkManager::mConnectedEvent.Add([this](bool isSuccess) { heard.push_back(isSuccess ? "up" : "down"); });
		QVNetworkManager::mClosedEvent.Add([this] { heard.push_back("closed"); });
		QVNetworkManager::mNotStartedEvent.Add([this] { heard.push_back("not started"); });
		QVNetworkManager::mReceiveEvent.Add([this](std::string_view bytes) { received += bytes; });
	}
	~Link() override { World::End(); }

	template <class Condition>
	void PumpUntil(Condition isMet)
	{
		StepUntil(QVNetworkManager::RunNetwork, isMet);
	}
	void PumpUntilHeard(std::size_t count)
	{
		PumpUntil([&] { return heard.size() >= count; });
	}
	void Connect()
	{
		QVNetworkManager::Connect("127.1", peer.Port()); // resolved like a name, but needs no hosts file
		peer.Accept();
		PumpUntilHeard(heard.size() + 1);
		EXPECT_EQ(heard.back(), "up");
		heard.clear();
	}
	// Checks that no further events come.
	void ExpectSilence()
	{
		heard.clear();
		for (int i = 0; i < 5; i++)
			QVNetworkManager::RunNetwork();
		EXPECT_THAT(heard, IsEmpty());
	}

	Peer peer;
	std::vector<std::string> heard;
	std::string received;
};

TEST_F(Link, WhatIsSentWhileConnectingWaitsForTheConnection)
{
	QVNetworkManager::Connect("127.0.0.1", peer.Port());
	QVNetworkManager::SendData("early");
	peer.Accept();
	PumpUntilHeard(1);
	EXPECT_THAT(heard, ElementsAre("up"));
	EXPECT_EQ(peer.Receive(5), "early");
	peer.Send("answer");
	PumpUntil([&] { return received == "answer"; });
	ExpectSilence();
}

TEST_F(Link, AConnectThatFailsIsToldOnce)
{
	peer.StopListening();
	const std::string hosts[] = {"127.0.0.1", std::string(64, 'x')}; // no name is that long, so nobody is asked for it
	for (const std::string &host : hosts) {
		QVNetworkManager::Connect(host, peer.Port());
		PumpUntilHeard(1);
		EXPECT_THAT(heard, ElementsAre("down"));
		ExpectSilence();
	}

	// After a failure, each Close makes the failure be reported again.
	QVNetworkManager::Close();
	PumpUntilHeard(1);
	EXPECT_THAT(heard, ElementsAre("down"));

	heard.clear();
	QVNetworkManager::Connect("127.0.0.1", 70'000);
	EXPECT_THAT(heard, ElementsAre("not started", "closed"));
	ExpectSilence();
}

TEST_F(Link, AConnectThatTakesTooLongCanBeGivenUp)
{
	Connect();
	QVNetworkManager::OnConnectTimeout();
	ExpectSilence();

	// A connection that a listener begins cannot be established before the listener returns.
	QVNetworkManager::mReceiveEvent.Add([this](std::string_view) {
		QVNetworkManager::Connect("127.0.0.1", peer.Port());
		QVNetworkManager::OnConnectTimeout();
	});
	peer.Send("x");
	PumpUntilHeard(1);
	EXPECT_THAT(heard, ElementsAre("down"));
	ExpectSilence();
}

TEST_F(Link, ASendThatIsRefusedIsALossLikeAnyOther)
{
	Connect();
	QVNetworkManager::SendData("unread");
	QVNetworkManager::mReceiveEvent.Add([this](std::string_view) {
		QVNetworkManager::SendData("refused");
		peer.Close(); // the peer has not read all bytes, so nothing can be sent to it from here on
	});
	QVNetworkManager::RunNetwork();
	peer.Send("x");
	PumpUntilHeard(2);
	EXPECT_THAT(heard, ElementsAre("closed", "down"));
	EXPECT_EQ(QVNetworkManager::GetSocketState(), enSocketState_Error);
	ExpectSilence();
}

TEST_F(Link, ThePeersLastWordsArriveBeforeItsEnd)
{
	Connect();
	QVNetworkManager::mClosedEvent.Add([this] { EXPECT_EQ(received, "goodbye"); });
	peer.Send("goodbye");
	peer.Close();
	PumpUntilHeard(2);
	EXPECT_THAT(heard, ElementsAre("closed", "down"));
	ExpectSilence();
	EXPECT_EQ(QVNetworkManager::GetSocketState(), enSocketState_Error);

	Connect();
}

TEST_F(Link, ANewConnectLeavesTheOldConnectionWithAllThatWaits)
{
	Connect();
	QVNetworkManager::SendData("old");
	peer.SendUntilStuck(std::string(100'000, 'x'));
	QVNetworkManager::Connect("127.0.0.1", peer.Port());
	EXPECT_EQ(peer.Receive(1), "");
	peer.Accept();
	PumpUntilHeard(1);
	QVNetworkManager::SendData("new");
	QVNetworkManager::RunNetwork();
	EXPECT_EQ(peer.Receive(3), "new");
	EXPECT_EQ(received, "");
	EXPECT_THAT(heard, ElementsAre("up"));

	QVNetworkManager::Connect("", 0);
	EXPECT_EQ(peer.Receive(1), "");
	EXPECT_EQ(QVNetworkManager::GetSocketState(), enSocketState_Connected);
	ExpectSilence();
}

TEST_F(Link, ListenersMayCloseAndConnectFromInside)
{
	Connect();
	QVNetworkManager::mReceiveEvent.Add([this](std::string_view) {
		QVNetworkManager::Close();
		QVNetworkManager::Connect("127.0.0.1", peer.Port());
		QVNetworkManager::SendData("again");
	});
	peer.Send("x");
	PumpUntil([&] { return received == "x"; });
	EXPECT_EQ(peer.Receive(1), "");
	peer.Accept();
	PumpUntilHeard(1);
	EXPECT_EQ(peer.Receive(5), "again");
	EXPECT_THAT(heard, ElementsAre("up"));
}

TEST_F(Link, AListenerThatFailsLeavesTheLinkWhole)
{
	Connect();
	Handler<std::string_view> fails = [](std::string_view) { throw std::runtime_error("broken"); };
	QVNetworkManager::mReceiveEvent.Add(fails);
	peer.Send("1");
	EXPECT_THROW(PumpUntil([] { return false; }), std::runtime_error);
	QVNetworkManager::mReceiveEvent.Remove(fails);
	peer.Send("2");
	PumpUntil([&] { return received == "12"; });
}

TEST_F(Link, SendsOverTheEndOfTheRingAndDropsWhatDoesNotFit)
{
	Connect();
	for (char letter : {'a', 'b', 'c'}) {
		const std::string large(700'000, letter);
		QVNetworkManager::SendData(large);
		QVNetworkManager::SendData(large);
		auto arrived = std::async(std::launch::async, [&] { return peer.Receive(large.size()); });
		PumpUntil([&] { return arrived.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
		EXPECT_EQ(arrived.get(), large);
	}
	QVNetworkManager::SendData("end");
	QVNetworkManager::RunNetwork();
	EXPECT_EQ(peer.Receive(3), "end");
}

TEST_F(Link, NothingIsLostWhenThePeerIsSlowerThanTheGame)
{
	Connect();
	std::string sent;
	for (int i = 0; i < 300 && QVNetworkManager::SendData(std::string(100'000, char(i))); i++) {
		sent.append(100'000, char(i));
		QVNetworkManager::RunNetwork();
	}
	auto arrived = std::async(std::launch::async, [&] { return peer.Receive(sent.size()); });
	PumpUntil([&] { return arrived.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
	EXPECT_TRUE(arrived.get() == sent);
}

TEST_F(Link, NothingIsLostWhenTheGameIsSlowerThanThePeer)
{
	Connect();
	std::string pattern(99'991, ' ');
	for (std::size_t i = 0; i < pattern.size(); i++)
		pattern[i] = char(i % 251);
	std::size_t sent = peer.SendUntilStuck(pattern);
	EXPECT_GT(sent, 1u << 20);
	PumpUntil([&] { return received.size() == sent; });
	for (std::size_t at = 0; at < sent; at += pattern.size())
		ASSERT_EQ(received.compare(at, pattern.size(), pattern, 0, std::min(pattern.size(), sent - at)), 0);
}

TEST_F(Link, ARunnerPumpsItOnceAFrame)
{
	Connect();
	NewObject("runner").Add<NetworkRunner>();
	peer.Send("x");
	StepUntil([] { World::Frame(0.03f); }, [&] { return received == "x"; });
}
