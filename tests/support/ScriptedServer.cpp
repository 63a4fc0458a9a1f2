#include "support/ScriptedServer.h"

#include "net/FrameReader.h"
#include "net/PBNetworkWrapper.h"
#include "net/QVNetworkManager.h"
#include "support/Patience.h"

using namespace GSProto;

namespace {
constexpr int endMark = 1; // no command of the game; sent after others, it shows that they have all arrived

std::string Frame(const SCMessage &message)
{
	std::string frame = "  " + Encode(message);
	CloseFrame(frame);
	return frame;
}
}

ScriptedServer::ScriptedServer()
{
	bool isConnected = false;
	const Handler<bool> tell = [&](bool isSuccess) { isConnected = isSuccess; };
	PBNetworkWrapper::Init();
	PBNetworkWrapper::mConnectEvent.Add(tell);
	PBNetworkWrapper::mRecvEvent.Add([this](const SCMessage &message) { mHasHeard |= message.iCmd == endMark; });
	PBNetworkWrapper::Connect("127.0.0.1", mPeer.Port());
	mPeer.Accept();
	StepUntil(QVNetworkManager::RunNetwork, [&] { return isConnected; });
	PBNetworkWrapper::mConnectEvent.Remove(tell);
}

std::vector<CSMessage> ScriptedServer::Sent()
{
	PBNetworkWrapper::SendData({.iCmd = endMark});
	QVNetworkManager::RunNetwork();
	for (std::vector<CSMessage> sent;;) {
		const std::string size = mPeer.Receive(2);
		const int length = std::uint8_t(size.at(0)) << 8 | std::uint8_t(size.at(1));
		sent.push_back(Decode<CSMessage>(mPeer.Receive(length - 2)));
		if (sent.back().iCmd == endMark) {
			sent.pop_back();
			return sent;
		}
	}
}

std::vector<int> ScriptedServer::SentCommands()
{
	std::vector<int> commands;
	for (const CSMessage &message : Sent())
		commands.push_back(message.iCmd);
	return commands;
}

CSMessage ScriptedServer::Sent(int command)
{
	CSMessage last;
	for (const CSMessage &message : Sent())
		if (message.iCmd == command)
			last = message;
	return last;
}

void ScriptedServer::Say(const SCMessage &message)
{
	mHasHeard = false;
	mPeer.Send(Frame(message) + Frame({.iCmd = endMark}));
	StepUntil(QVNetworkManager::RunNetwork, [this] { return mHasHeard; });
}
