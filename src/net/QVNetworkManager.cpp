#include "net/QVNetworkManager.h"

#include "engine/Log.h"
#include "engine/MainQueue.h"
#include "engine/PerRun.h"
#include "net/CircleQueue.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>

#include <array>
#include <mutex>
#include <thread>

namespace {
using boost::asio::ip::tcp;
using boost::system::error_code;

constexpr int RingSize = 1 << 20;
constexpr int ChunkSize = 100 << 10;

// An attempt to connect, and the resulting connection. Looking up a name can take long, and no frame may wait for it,
// so each connection has a thread of its own, which ends by itself once the connection is dropped. The socket is only
// used under the lock.
struct Connection {
	boost::asio::io_context io;
	boost::asio::executor_work_guard<boost::asio::io_context::executor_type> work{io.get_executor()};
	tcp::socket socket{io};
	tcp::resolver::results_type::iterator nextAddress;
	bool isWaitingForRoom = false; // the ring is full: RunNetwork starts the next receive
	bool hasEnded = false;         // nothing more will arrive
};

struct Transport {
	std::recursive_mutex mLock; // for everything below; listeners call back in while RunNetwork holds it
	enSocketState mState = enSocketState_Begin;
	std::shared_ptr<Connection> mSocket;
	CircleQueue mSendQueue{RingSize};
	int mAnswersToCome = 0; // how many answers the requests in mSendQueue will get
	CircleQueue mReceiveQueue{RingSize};
	std::array<char, ChunkSize> mRcvCacheData;
	std::array<char, ChunkSize> mCommonTmpData;
	bool mSendConected = true;    // no successful connect waits to be reported
	bool mSendDisConected = true; // no failure waits to be reported
};
// Never destroyed: the thread of a dropped connection may still read it while the program ends.
Transport &transport = *new Transport;

bool IsCurrent(const Connection &connection)
{
	return transport.mSocket.get() == &connection;
}

void LeaveConnection()
{
	if (!transport.mSocket)
		return;
	error_code ignored;
	transport.mSocket->socket.shutdown(tcp::socket::shutdown_both, ignored);
	transport.mSocket->socket.close(ignored);
	transport.mSocket->io.stop();
	transport.mSocket = nullptr;
}

void StartReceive(Connection &connection);

void Receive(Connection &connection)
{
	int room = transport.mReceiveQueue.GetFreeSize() - 1;
	connection.isWaitingForRoom = room == 0;
	if (connection.isWaitingForRoom)
		return;

	error_code error;
	std::size_t count = connection.socket.read_some(boost::asio::buffer(transport.mRcvCacheData, room), error);
	if (error && error != boost::asio::error::would_block) {
		if (error != boost::asio::error::eof)
			LogError("receive: " + error.message());
		connection.hasEnded = true;
		return WakeMain();
	}
	transport.mReceiveQueue.PushData({transport.mRcvCacheData.data(), count});
	WakeMain();
	StartReceive(connection);
}

void StartReceive(Connection &connection)
{
	connection.socket.async_wait(tcp::socket::wait_read, [&connection](error_code) {
		std::lock_guard lock(transport.mLock);
		if (IsCurrent(connection))
			Receive(connection);
	});
}

void OnConnected(Connection &connection)
{
	error_code ignored;
	connection.socket.set_option(tcp::no_delay(true), ignored);
	connection.socket.set_option(tcp::socket::linger(true, 0), ignored);
	connection.socket.non_blocking(true, ignored);
	transport.mState = enSocketState_Connected;
	transport.mSendConected = false;
	WakeMain();
	StartReceive(connection);
}

void FailConnect(const std::string &reason)
{
	LogError(reason);
	transport.mState = enSocketState_Error;
	QVNetworkManager::Close();
	WakeMain();
}

// Tries the addresses of a name, which may have several, until one answers.
void TryNextAddress(Connection &connection, error_code error)
{
	if (connection.nextAddress == tcp::resolver::results_type::iterator()) {
		FailConnect("connect: " + error.message());
		return;
	}
	connection.socket.close(error);
	connection.socket.async_connect(*connection.nextAddress++, [&connection](error_code result) {
		std::lock_guard lock(transport.mLock);
		if (!IsCurrent(connection))
			return;
		if (result)
			TryNextAddress(connection, result);
		else
			OnConnected(connection);
	});
}

void RunConnection(std::shared_ptr<Connection> connection, const std::string &host, int port)
{
	error_code error;
	auto addresses = tcp::resolver(connection->io).resolve(tcp::v4(), host, std::to_string(port), error);
	{
		std::lock_guard lock(transport.mLock);
		if (!IsCurrent(*connection))
			return;
		connection->nextAddress = addresses.begin();
		TryNextAddress(*connection, error);
	}
	connection->io.run();
}

void StartConnection(const std::string &host, int port)
{
	if (port < 0 || port > 65535)
		throw std::out_of_range("no such port: " + std::to_string(port));
	auto connection = std::make_shared<Connection>();
	std::thread(RunConnection, connection, host, port).detach();
	transport.mSocket = connection;
	transport.mState = enSocketState_Connecting;
	ExpectAnswers();
}

void Report()
{
	if (transport.mState == enSocketState_Connected && !transport.mSendConected) {
		transport.mSendConected = true;
		AnswerHasCome();
		QVNetworkManager::mConnectedEvent.Raise(true);
	} else if (transport.mState == enSocketState_Error && !transport.mSendDisConected) {
		transport.mSendDisConected = true;
		QVNetworkManager::mConnectedEvent.Raise(false);
	}
}

bool IsConnected()
{
	return transport.mSocket && transport.mState == enSocketState_Connected;
}

void ProcessRcv()
{
	while (IsConnected() && transport.mReceiveQueue.GetDataSize() > 0) {
		int count = ChunkSize;
		transport.mReceiveQueue.PopData(transport.mCommonTmpData.data(), count);
		QVNetworkManager::mReceiveEvent.Raise({transport.mCommonTmpData.data(), std::size_t(count)});
	}
	if (IsConnected() && transport.mSocket->isWaitingForRoom)
		Receive(*transport.mSocket);
}

void Lose()
{
	transport.mState = enSocketState_Error;
	QVNetworkManager::Close();
	QVNetworkManager::mClosedEvent.Raise();
}

void ProcessSend()
{
	if (!IsConnected() || transport.mSendQueue.GetDataSize() == 0)
		return;
	std::string_view run = transport.mSendQueue.GetFirstRun();
	error_code error;
	int sent = transport.mSocket->socket.write_some(boost::asio::buffer(run), error);
	transport.mSendQueue.PopData(nullptr, sent);
	if (transport.mSendQueue.GetDataSize() == 0)
		ExpectAnswers(std::exchange(transport.mAnswersToCome, 0));
	if (error && error != boost::asio::error::would_block) {
		LogError("send: " + error.message());
		Lose();
	}
}

// Drops the old connection, its queues, and everything that was still to be reported about it.
void Reset()
{
	LeaveConnection();
	transport.mSendConected = transport.mSendDisConected = true;
	transport.mSendQueue.Clear();
	transport.mAnswersToCome = 0;
	transport.mReceiveQueue.Clear();
}

const bool transportEndsWithRun = [] {
	OnRunEnd([] {
		std::lock_guard lock(transport.mLock);
		Reset();
		transport.mState = enSocketState_Begin;
		QVNetworkManager::mConnectedEvent.Clear();
		QVNetworkManager::mReceiveEvent.Clear();
		QVNetworkManager::mClosedEvent.Clear();
		QVNetworkManager::mNotStartedEvent.Clear();
	});
	return true;
}();
}

void QVNetworkManager::Connect(const std::string &host, int port)
{
	std::lock_guard lock(transport.mLock);
	LogInfo("strServerIP|" + host + "|iPort|" + std::to_string(port));
	Reset();
	if (host.empty())
		return;
	try {
		StartConnection(host, port);
	} catch (const std::exception &error) {
		LogError(std::string("connect server error :") + error.what());
		transport.mState = enSocketState_Error;
		mNotStartedEvent.Raise();
		mClosedEvent.Raise();
	}
}

bool QVNetworkManager::SendData(std::string_view frame, bool isAnswered)
{
	std::lock_guard lock(transport.mLock);
	const bool hasRoom = transport.mSendQueue.PushData(frame);
	if (hasRoom)
		transport.mAnswersToCome += isAnswered;
	else
		LogError("Data Overflow");
	return hasRoom;
}

void QVNetworkManager::SendLast()
{
	std::lock_guard lock(transport.mLock);
	for (int left = 0; left != transport.mSendQueue.GetDataSize() && IsConnected();) {
		left = transport.mSendQueue.GetDataSize();
		ProcessSend();
	}
	error_code ignored;
	if (IsConnected())
		transport.mSocket->socket.set_option(tcp::socket::linger(false, 0), ignored);
}

void QVNetworkManager::RunNetwork()
{
	std::lock_guard lock(transport.mLock);
	Report();
	ProcessRcv();
	// All that arrived before the end has been passed on by now. A server's last message often says why it closes.
	if (IsConnected() && transport.mSocket->hasEnded)
		Lose();
	ProcessSend();
}

void QVNetworkManager::Close()
{
	std::lock_guard lock(transport.mLock);
	LeaveConnection();
	transport.mSendDisConected = false;
}

void QVNetworkManager::OnConnectTimeout()
{
	std::lock_guard lock(transport.mLock);
	if (transport.mState == enSocketState_Connecting)
		FailConnect("connect server timeout");
}

enSocketState QVNetworkManager::GetSocketState()
{
	std::lock_guard lock(transport.mLock);
	return transport.mState;
}

bool QVNetworkManager::IsLinked()
{
	std::lock_guard lock(transport.mLock);
	return transport.mSocket != nullptr;
}
