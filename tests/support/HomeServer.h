#pragma once

#include "engine/Time.h"
#include "engine/World.h"
#include "net/FrameReader.h"
#include "net/PBNetworkWrapper.h"
#include "net/QVNetworkManager.h"
#include "records/gs_message.h"
#include "support/BuildFolder.h"
#include "support/TroubledServer.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <cmath>
#include <functional>
#include <set>
#include <thread>

// The home server in step with the clock of a test: no frame ends before the server has answered all that the game has
// sent, and the game has heard it. So answers take no time, unless the test holds them back. Its clock goes with the
// frames, too:
//
//     HomeServer server;
//     server->HoldAnswers(GSProto::CMD_RS_AUTH);
class HomeServer {
public:
	explicit HomeServer(const std::string &file = ":memory:", int level = 1)
		: mServer({.dataFolder = BuildFolder() + "/data",
			  .file = file,
			  .clock = [this] { return mNow.load(); },
			  .level = level,
			  .checkSignIn = [](const GSProto::GameAccount &) { return true; }})
	{
		World::SetDrawing([this] {
			PassTime(Time::UnscaledDelta());
			if (atFrameEnd)
				atFrameEnd();
			Settle();
		});
	}
	~HomeServer() { World::SetDrawing({}); }

	TroubledServer *operator->() { return &mServer; }
	// Keeps the game in step with another server, to which it has connected.
	void StayInStepWith(TroubledServer &other) { mCurrent = &other; }

	// Moves the server's clock on by some seconds, e.g. while the game is closed.
	void PassTime(double seconds) { mNow += std::llround(seconds * 1000); }

	std::function<void()> atFrameEnd; // what the test does in each frame

private:
	// Lets the server answer, and the game hear the answers. Repeats this, as an answer can make the game ask again.
	void Settle()
	{
		for (int i = 0; i < 3; i++)
			if (!HearAll())
				return;
	}

	// Waits until the game has heard the answers to all that it has asked so far, however busy the machine is. Returns
	// false when there was nothing to hear, or there is no connection.
	bool HearAll()
	{
		const int mark = ++mMark; // the game sends it after its requests, and the server after its answers
		bool isHeard = false;
		bool hasNews = QVNetworkManager::GetSocketState() != enSocketState_Connected;
		const Handler<const GSProto::SCMessage &> hear = [&](const GSProto::SCMessage &message) {
			isHeard |= message.iCmd == mark;
			hasNews |= message.iCmd < TroubledServer::FirstMark;
		};
		const Handler<bool> send = [mark](bool isConnected) {
			std::string frame = "  " + Encode(GSProto::CSMessage{.iCmd = mark});
			if (isConnected && CloseFrame(frame))
				QVNetworkManager::SendData(frame, false);
		};
		PBNetworkWrapper::mRecvEvent.Add(hear);
		PBNetworkWrapper::mConnectEvent.Add(send); // a new connection drops what was sent before
		send(!hasNews && QVNetworkManager::IsLinked());
		QVNetworkManager::RunNetwork();
		const auto end = std::chrono::steady_clock::now() + (mIsSilent ? std::chrono::seconds(0) : patience);
		while (!isHeard && QVNetworkManager::IsLinked() && std::chrono::steady_clock::now() < end) {
			mServer.SendLate();
			for (TroubledServer *server : std::set{&mServer, mCurrent})
				if (server->HasRead(mark))
					server->Push({.iCmd = mark});
			std::this_thread::sleep_for(std::chrono::microseconds(50));
			QVNetworkManager::RunNetwork();
		}
		if (!isHeard && QVNetworkManager::IsLinked() && !mIsSilent) {
			ADD_FAILURE() << "the server does not answer";
			mIsSilent = true;
			patience = std::chrono::seconds(1);
		}
		PBNetworkWrapper::mConnectEvent.Remove(send);
		PBNetworkWrapper::mRecvEvent.Remove(hear);
		return isHeard && hasNews;
	}

	// The calendar says which activities run. Each test begins on the same Wednesday, during the building activity.
	static constexpr std::chrono::sys_days Beginning = std::chrono::year(2026) / 12 / 23;
	std::atomic<std::int64_t> mNow{
		std::chrono::milliseconds((Beginning + std::chrono::hours(10)).time_since_epoch()).count()};
	TroubledServer mServer;
	TroubledServer *mCurrent = &mServer;
	int mMark = TroubledServer::FirstMark;
	bool mIsSilent = false; // nothing waits for the server any more
	// How long a test waits for a silent server. If each did so for a minute, it would take hours to see a fault in the
	// network code.
	inline static std::chrono::seconds patience{60};
};
