#include "net/PBNetworkWrapper.h"

#include "engine/Log.h"
#include "engine/World.h"
#include "net/BattleMessages.h"
#include "net/FrameReader.h"
#include "net/QVNetworkManager.h"
#include "records/gs_login.h"
#include "records/gs_message.h"
#include "records/gs_shared.h"
#include "support/CallbacksMayFail.h"
#include "support/Patience.h"
#include "support/Peer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using namespace std::string_literals;

namespace {
std::string Framed(std::string_view body)
{
	std::string frame = "  " + std::string(body);
	CloseFrame(frame);
	return frame;
}

// An answer that is only its command number.
std::string Answer(int command)
{
	GSProto::SCMessage message;
	message.iCmd = command;
	return Framed(Encode(message));
}

// Returns a frame with a battle message, whose count may be wrong.
std::string BattleFrame(int command, int count, std::size_t bytes)
{
	std::string list(reinterpret_cast<const char *>(&count), 4);
	return Framed(WriteBattleMessage(command, list.append(bytes, 2)));
}
}

// Messages to and from a peer over the real link.
class Messages : public testing::Test {
protected:
	Messages()
	{
		PBNetworkWrapper::Init();
		PBNetworkWrapper::Init();
		PBNetworkWrapper::mConnectEvent.Add([this](bool isSuccess) { isConnected = isSuccess; });
		PBNetworkWrapper::mRecvEvent.Add([this](const auto &message) { commands.push_back(message.iCmd); });
		Connect();
	}
	~Messages() override { World::End(); }

	void Connect()
	{
		isConnected = false;
		PBNetworkWrapper::Connect("127.0.0.1", peer.Port());
		peer.Accept();
		StepUntil(QVNetworkManager::RunNetwork, [this] { return isConnected; });
	}
	// Sends bytes, and after them a frame that shows when all has been read.
	void Read(std::string_view bytes)
	{
		peer.Send(bytes);
		peer.Send(Answer(GSProto::CMD_PING));
		ReadToPing();
	}
	void ReadToPing()
	{
		StepUntil(QVNetworkManager::RunNetwork, [this] { return std::ranges::count(commands, GSProto::CMD_PING); });
		std::erase(commands, GSProto::CMD_PING);
	}

	Peer peer;
	bool isConnected = false;
	std::vector<int> commands;
	std::vector<std::string> errors;
	const LogListener listener{[this](LogLevel level, std::string_view text) {
		if (level == LogLevel::Error)
			errors.emplace_back(text);
	}};
};

TEST_F(Messages, ArriveWholeHoweverTheyAreSplit)
{
	const std::string bytes = Answer(10042) + Answer(12033);
	for (std::size_t at = 0; at <= bytes.size(); at++) {
		peer.Send(bytes.substr(0, at));
		QVNetworkManager::RunNetwork();
		Read(bytes.substr(at));
		EXPECT_THAT(commands, ElementsAre(10042, 12033)) << "split at " << at;
		commands.clear();
	}
}

TEST_F(Messages, ARequestOnTheWire)
{
	GSProto::CSMessage message;
	message.iCmd = GSProto::CMD_PING;
	PBNetworkWrapper::SendData(message);
	QVNetworkManager::RunNetwork();
	EXPECT_EQ(peer.Receive(5), "\x00\x05\x08\x9c\x4e"s);

	message.reqAuth = GSProto::CMD_RS_AUTH_CS();
	message.reqAuth->udid.assign(40'000, 'x');
	PBNetworkWrapper::SendData(message);
	EXPECT_THAT(errors, ElementsAre(HasSubstr("Send Fail|")));
}

TEST_F(Messages, AListenerThatFailsFailsAlone)
{
	const CallbacksMayFail mayFail;
	PBNetworkWrapper::mRecvEvent.Add([](const auto &message) {
		if (message.iCmd == 10042)
			throw std::runtime_error("broken listener");
	});
	std::vector<int> later;
	PBNetworkWrapper::mRecvEvent.Add([&](const auto &message) { later.push_back(message.iCmd); });
	Read(Answer(10042) + Framed("\xff\xff\xff") + Answer(12033));
	EXPECT_THAT(commands, ElementsAre(10042, 12033));
	EXPECT_THAT(later, ElementsAre(10042, 12033, 10012)) << "a listener who fails keeps it from nobody else";
	EXPECT_THAT(errors, ElementsAre("Deserialize fail e ---broken listener", "unPackMessage Cmd : 10042",
							HasSubstr("Deserialize fail e ---")));
}

TEST_F(Messages, HalfAFrameOfTheOldConnectionIsForgotten)
{
	peer.Send(Answer(10042).substr(0, 3));
	peer.Close();
	StepUntil(QVNetworkManager::RunNetwork, [this] { return !isConnected; });
	Connect();
	Read(Answer(12033));
	EXPECT_THAT(commands, ElementsAre(12033));
	EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Messages, OfABattleHaveAFormOfTheirOwn)
{
	const std::vector<BulletBaseInfo> bullets(150, {.bulletHandle = 7, .pos = {1, 2, 3}, .iBulletId = -1});
	const std::vector<BulletHitInfo> hits{{.entityHandle = 1, .targetHandle = 0x0203, .bHit = true}};
	EXPECT_EQ(WriteBattleMessage(10009, WriteList(hits)), "\xff\xff\xff\xff\x19\x27\0\0\1\0\0\0\1\0\0\0\3\2\0\0\1"s);

	std::vector<float> heard;
	PBNetworkWrapper::mReplicateEvent.Add(
		[&](const ReplicateMsg &message) { heard.push_back(message.szMoveList.at(1).shootRotation); });
	PBNetworkWrapper::mBulletAppearEvent.Add([&](const BulletListMsg &message) {
		EXPECT_EQ(message.szBulletList.size(), 150u);
		heard.push_back(message.szBulletList.back().pos.z);
		throw std::runtime_error("broken listener");
	});
	PBNetworkWrapper::mBulletMoveEvent.Add(
		[&](const BulletListMsg &message) { heard.push_back(message.szBulletList.at(0).iBulletId); });
	PBNetworkWrapper::mBulletDisappearEvent.Add(
		[&](const BulletHitInfoMsg &message) { heard.push_back(message.dataList.at(0).bHit); });
	Read(Framed(WriteBattleMessage(10006, WriteList<ReplicateItem>({{}, {.shootRotation = -90}}))) +
		 Framed(WriteBattleMessage(10007, WriteList(bullets))) + Framed(WriteBattleMessage(10008, WriteList(bullets))) +
		 BattleFrame(10009, 1, 9));
	EXPECT_THAT(heard, ElementsAre(-90, 3, -1, 1));
	EXPECT_THAT(errors, ElementsAre(HasSubstr("broken listener")));
}

TEST_F(Messages, OfABattleAreDroppedWhenTheyClaimMoreThanTheyHold)
{
	std::vector<std::size_t> counts;
	PBNetworkWrapper::mReplicateEvent.Add([&](const auto &message) { counts.push_back(message.szMoveList.size()); });
	PBNetworkWrapper::mBulletAppearEvent.Add(
		[&](const auto &message) { counts.push_back(message.szBulletList.size()); });
	PBNetworkWrapper::mBulletDisappearEvent.Add(
		[&](const auto &message) { counts.push_back(message.dataList.size()); });
	Read(BattleFrame(10006, 2, 39) + BattleFrame(10007, 0x7fffffff, 36) + BattleFrame(10009, -5, 0) +
		 BattleFrame(10010, 1, 9) + Framed("\xff\xff\xff\xff\x16"));
	EXPECT_THAT(counts, ElementsAre(0));
	EXPECT_THAT(errors, testing::SizeIs(2));
}
