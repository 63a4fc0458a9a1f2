#include "net/PBNetworkWrapper.h"

#include "engine/Log.h"
#include "engine/MainQueue.h"
#include "engine/PerRun.h"
#include "net/BattleMessages.h"
#include "net/FrameReader.h"
#include "net/QVNetworkManager.h"
#include "net/Unanswered.h"
#include "net/WebSocketManager.h"
#include "records/gs_message.h"

#include <map>

namespace {
FrameReader reader;
std::map<int, int> unanswered; // requests without an answer so far, by command

// Returns whether a command is always answered. The server answers the first of these two only when it has news, and
// the second one never.
bool IsAnswered(int command)
{
	return command != GSProto::CMD_KEEP_ALIVE && command != GSProto::CMD_PLAYERINFO_ACHIVEMENT_LOGIN;
}

void LogUnread(const std::exception &error)
{
	LogError(std::string("Deserialize fail e ---") + error.what());
}

void Dispatch(std::string_view body)
{
	try {
		if (IsBattleMessage(body))
			return ReadBattleMessage(body);
		const auto message = Decode<GSProto::SCMessage>(body);
		if (auto asked = unanswered.find(message.iCmd); asked != unanswered.end() && asked->second > 0)
			asked->second--;
		PBNetworkWrapper::Tell(message);
	} catch (const std::exception &error) {
		LogUnread(error);
	}
}

void OnNetworkRcv(std::string_view bytes)
{
	reader.Push(bytes);
	try {
		while (std::optional<std::string_view> body = reader.Next()) {
			AnswerHasCome();
			Dispatch(*body);
		}
	} catch (const FormatError &error) {
		LogError(error.what()); // reading goes on with the next bytes
	}
}

void OnConnectResult(bool isSuccess)
{
	if (isSuccess) { // the rest of the old connection's last frame will never come, nor will its answers
		reader.Clear();
		unanswered.clear();
	}
	PBNetworkWrapper::mConnectEvent.Raise(isSuccess);
}

void OnClosed()
{
	PBNetworkWrapper::mCloseEvent.Raise();
}

void OnWebSocketConnectResult(const std::string &error)
{
	if (error.empty())
		OnConnectResult(true);
}

template <class... Args>
void Hear(Multicast<Args...> &event, Handler<Args...> handler)
{
	event.Remove(handler);
	event.Add(handler);
}

const bool framesEndWithRun = [] {
	OnRunEnd([] {
		reader.Clear();
		unanswered.clear();
		PBNetworkWrapper::mRecvEvent.Clear();
		PBNetworkWrapper::mConnectEvent.Clear();
		PBNetworkWrapper::mCloseEvent.Clear();
		PBNetworkWrapper::mReplicateEvent.Clear();
		PBNetworkWrapper::mBulletAppearEvent.Clear();
		PBNetworkWrapper::mBulletMoveEvent.Clear();
		PBNetworkWrapper::mBulletDisappearEvent.Clear();
	});
	return true;
}();
}

int Unanswered(int command)
{
	const auto asked = unanswered.find(command);
	return asked == unanswered.end() ? 0 : asked->second;
}

void PBNetworkWrapper::Tell(const GSProto::SCMessage &message)
{
	mRecvEvent.ForEach([&](const Handler<const GSProto::SCMessage &> &listener) {
		try {
			listener(message);
		} catch (const std::exception &error) {
			LogUnread(error);
			LogError("unPackMessage Cmd : " + std::to_string(message.iCmd));
		}
	});
}

void PBNetworkWrapper::Init()
{
	Hear(QVNetworkManager::mConnectedEvent, Bind<&OnConnectResult>());
	Hear(QVNetworkManager::mReceiveEvent, Bind<&OnNetworkRcv>());
	Hear(QVNetworkManager::mClosedEvent, Bind<&OnClosed>());
}

void PBNetworkWrapper::InitWebSocket()
{
	Hear(WebSocketManager::mConnectResultEvent, Bind<&OnWebSocketConnectResult>());
	Hear(WebSocketManager::mReceiveEvent, Bind<&OnNetworkRcv>());
	Hear(WebSocketManager::mErrorEvent, Bind<&OnClosed>());
}

void PBNetworkWrapper::Connect(const std::string &host, int port)
{
	QVNetworkManager::Connect(host, port);
}

bool PBNetworkWrapper::SendData(const GSProto::CSMessage &message)
{
	try {
		std::string frame = "  " + Encode(message);
		if (CloseFrame(frame)) {
			const bool hasLeft = QVNetworkManager::SendData(frame, IsAnswered(message.iCmd));
			unanswered[message.iCmd] += hasLeft;
			return hasLeft;
		}
		LogError("Send Fail|" + std::to_string(frame.size()) + " bytes are too long for a frame");
	} catch (const std::exception &error) {
		LogError(std::string("Send Fail|") + error.what());
	}
	return false;
}
