#include "server/GameServer.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "net/FrameReader.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "server/Account.h"
#include "server/Answers.h"
#include "server/Beginning.h"
#include "server/Binding.h"
#include "server/Doors.h"
#include "server/WebServer.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>

#include <chrono>
#include <deque>
#include <future>
#include <set>
#include <thread>

namespace {
using boost::asio::ip::tcp;
using boost::system::error_code;

constexpr std::chrono::seconds LongestSilence(60);
constexpr std::chrono::milliseconds PauseAfterFailure(500);
constexpr std::size_t MostWaiting = 8'000'000; // bytes
constexpr std::int64_t PauseBetweenCopies = 3'600'000;

std::int64_t MachineClock()
{
	auto now = std::chrono::system_clock::now().time_since_epoch();
	return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

// As clients send theirs. None is older than the empty version.
int ReadVersion(const std::string &text)
{
	if (text.empty())
		return 0;
	const std::vector<std::string> numbers = Split(text, '.');
	if (numbers.size() < 3)
		throw FormatError(text + " is no version such as 1.11.0");
	return ReadInt(numbers[0]) << 16 | ReadInt(numbers[1]) << 8 | (ReadInt(numbers[2]) & 0xFF);
}
}

// Everything that happens on the server's own thread.
struct GameServer::Station {
	class Client;

	Station(Settings wanted, std::shared_ptr<Line> line);
	~Station();

	// Runs on the server's thread; returns when it is done.
	void Do(std::function<void()> work);
	void Open();
	void Shut();
	void Accept();
	void Answer(Client &client, std::string_view body);
	Client *FindClient(const std::string &account);
	void MakeRoom();
	void KeepCopy();
	void Complain(Client &client, const std::string &reason);
	void KickOffOthers(const Client &client);
	void Send(Client &client, const GSProto::SCMessage &message);

	Settings settings;
	boost::asio::io_context io;
	boost::asio::executor_work_guard<boost::asio::io_context::executor_type> work{io.get_executor()};
	tcp::acceptor acceptor{io};
	boost::asio::steady_timer pause{io}; // after a connection that could not be made
	GameData data;
	Store store;
	std::set<std::shared_ptr<Client>> clients;
	std::deque<std::weak_ptr<Client>> strangers; // who has not logged in, perhaps; the first one came first
	NewPlayers newPlayers;
	std::int64_t copyTime = 0;
	WebServer web;
	const std::shared_ptr<Line> line;
	std::thread thread;
};

// One connection. It lives as long as something is under way on it.
class GameServer::Station::Client : public std::enable_shared_from_this<Client> {
public:
	Client(Station &station, tcp::socket socket) : mStation(station), mSocket(std::move(socket)) {}

	void Receive()
	{
		auto read = [client = shared_from_this()](
						error_code error, std::size_t count) { client->OnReceived(error, count); };
		mSocket.async_read_some(boost::asio::buffer(mBytes), read);
	}

	// Whoever connects and says nothing keeps a place that others need.
	void ExpectSignIn()
	{
		mDeadline.expires_after(LongestSilence);
		mDeadline.async_wait([client = shared_from_this()](error_code error) {
			if (!error && client->account.empty())
				client->Close();
		});
	}

	void Send(std::string frame)
	{
		mWaiting += frame.size();
		if (mWaiting > MostWaiting)
			return Close(); // nobody reads there
		mOutgoing.push_back(std::move(frame));
		if (mOutgoing.size() == 1)
			SendNext();
	}

	// What has been given to Send still leaves.
	void CloseWhenSent()
	{
		mIsClosing = true;
		if (mOutgoing.empty())
			Close();
	}

	void Close()
	{
		mIsClosing = true;
		error_code ignored;
		mDeadline.cancel();
		mSocket.close(ignored);
		mStation.clients.erase(shared_from_this());
	}

	std::string account;    // empty until it has logged in
	bool hasSpoken = false; // a first frame that cannot be read does not come from the game

private:
	void OnReceived(error_code error, std::size_t count)
	{
		if (error) {
			Close();
			return;
		}
		mReader.Push({mBytes.data(), count});
		try {
			while (!mIsClosing) {
				auto body = mReader.Next();
				if (!body)
					return Receive();
				mStation.Answer(*this, *body);
			}
		} catch (const std::exception &error) {
			// Where the next message begins is lost for good.
			mStation.Complain(*this, error.what());
			CloseWhenSent();
		}
	}

	void SendNext()
	{
		auto sent = [client = shared_from_this()](error_code error, std::size_t) { client->OnSent(error); };
		boost::asio::async_write(mSocket, boost::asio::buffer(mOutgoing.front()), sent);
	}

	void OnSent(error_code error)
	{
		mWaiting -= mOutgoing.front().size();
		mOutgoing.pop_front();
		if (!error && !mOutgoing.empty())
			SendNext();
		else if (error || mIsClosing)
			Close();
	}

	Station &mStation;
	tcp::socket mSocket;
	FrameReader mReader;
	std::array<char, 65536> mBytes;
	std::deque<std::string> mOutgoing; // the first is on its way
	std::size_t mWaiting = 0;          // bytes
	boost::asio::steady_timer mDeadline{mSocket.get_executor()};
	bool mIsClosing = false;
};

GameServer::Station::Station(Settings wanted, std::shared_ptr<Line> line)
	: settings(std::move(wanted)), data(GameData::Load(settings.dataFolder)), store(settings.file), web(io, data),
	  line(std::move(line))
{
	data.beginning = {settings.level, settings.garden};
	CheckBeginning(data);
	data.checkSignIn = settings.checkSignIn;
	if (!data.checkSignIn)
		data.checkSignIn = [](const GSProto::GameAccount &signedIn) { return IsHomeUser(signedIn); };
	data.oldestClient = ReadVersion(settings.oldestClient);
	if (!settings.clock)
		settings.clock = MachineClock;
	settings.clock = [clock = settings.clock, ahead = settings.days * std::int64_t(86'400'000)] {
		return clock() + ahead;
	};
	copyTime = settings.clock(); // the store has just made one
	Open();
	thread = std::thread([this] { io.run(); });
}

GameServer::Station::~Station()
{
	Do([this] { Shut(); });
	io.stop();
	thread.join();
}

void GameServer::Station::Do(std::function<void()> work)
{
	std::packaged_task<void()> task(std::move(work));
	auto done = task.get_future();
	boost::asio::post(io, std::move(task));
	done.get();
}

void GameServer::Station::Open()
{
	settings.port = Listen(acceptor, settings.port, settings.usualPort);
	settings.webPort = web.Open(settings.webPort, settings.usualWebPort, settings.port);
	Accept();
}

void GameServer::Station::Shut()
{
	acceptor.close();
	pause.cancel();
	web.Shut();
	while (!clients.empty())
		(*clients.begin())->Close();
}

void GameServer::Station::Accept()
{
	acceptor.async_accept([this](error_code error, tcp::socket socket) {
		if (error == boost::asio::error::operation_aborted)
			return;
		if (!error) {
			error_code ignored;
			socket.set_option(tcp::no_delay(true), ignored); // else an answer waits until the last one is acknowledged
			auto client = std::make_shared<Client>(*this, std::move(socket));
			clients.insert(client);
			strangers.push_back(client);
			MakeRoom();
			client->ExpectSignIn();
			client->Receive();
			return Accept();
		}
		LogError("nobody can connect: " + error.message());
		pause.expires_after(PauseAfterFailure);
		pause.async_wait([this](error_code error) {
			if (!error)
				Accept();
		});
	});
}

void GameServer::Station::MakeRoom()
{
	std::erase_if(strangers, [this](const std::weak_ptr<Client> &stranger) {
		const std::shared_ptr<Client> client = stranger.lock();
		return !client || !clients.contains(client) || !client->account.empty();
	});
	if (strangers.size() > MostStrangers)
		strangers.front().lock()->Close();
}

// Whoever plays for days must not lose days when the file is damaged.
void GameServer::Station::KeepCopy()
{
	const std::int64_t now = settings.clock();
	if (now >= copyTime && now < copyTime + PauseBetweenCopies)
		return;
	copyTime = now;
	store.KeepCopy();
}

void GameServer::Station::Complain(Client &client, const std::string &reason)
{
	LogError("a request without an answer: " + reason);
	GSProto::SCMessage message;
	message.iCmd = GSProto::CMD_ERROR_MSG;
	message.scErrorMsg.Make().strErrorMsg = reason;
	message.scErrorMsg->iErrorCode = GSProto::en_ErrorCode_SYSERROR;
	Send(client, message);
}

void GameServer::Station::Answer(Client &client, std::string_view body)
{
	GSProto::CSMessage message;
	try {
		message = Decode<GSProto::CSMessage>(body);
	} catch (const FormatError &error) {
		Complain(client, error.what());
		if (!client.hasSpoken)
			client.CloseWhenSent(); // any page in a browser can send something here
		return;
	}
	client.hasSpoken = true;
	const Line::Fate fate = line->Meet(message, client.shared_from_this());
	if (fate == Line::Unnoticed)
		return;
	if (fate == Line::RequestLost)
		return client.Close();

	Request request{message, client.account, data, settings.clock(), store};
	request.isHere = [this](const std::string &account) { return FindClient(account) != nullptr; };
	request.mayBegin = [this] { return newPlayers.TakePlace(settings.clock()); };
	AnswerRequest(request, fate == Line::Refused);
	if (message.reqAuth)
		KickOffOthers(client);
	if (fate == Line::AnswerLost)
		return client.Close();
	for (GSProto::SCMessage &answer : request.answers)
		line->Carry(message.iCmd, [this, client = client.weak_from_this(), answer = std::move(answer)] {
			if (const auto to = client.lock())
				Send(*to, answer);
		});
	for (const auto &[account, heard] : request.toOthers)
		if (Client *other = FindClient(account))
			Send(*other, heard);
	KeepCopy();
}

// Null when nobody plays there now.
GameServer::Station::Client *GameServer::Station::FindClient(const std::string &account)
{
	auto client = std::ranges::find(clients, account, [](const auto &client) { return client->account; });
	return client == clients.end() || account.empty() ? nullptr : client->get();
}

// Two games on one account would write over each other's boards.
void GameServer::Station::KickOffOthers(const Client &client)
{
	GSProto::SCMessage message{.iCmd = GSProto::CMD_KICK_OFF};
	message.scKickOff = GSProto::CMD_KICK_OFF_SC{.iReason = GSProto::enKickOffReason_SameAccount};
	for (const auto &other : std::set(clients))
		if (other.get() != &client && !client.account.empty() && other->account == client.account) {
			other->account.clear();
			Send(*other, message);
			other->CloseWhenSent();
		}
}

void GameServer::Station::Send(Client &client, const GSProto::SCMessage &message)
{
	std::string frame = "  " + Encode(message);
	if (!CloseFrame(frame))
		return Complain(client, "answer " + std::to_string(message.iCmd) + " is too long for a frame");
	client.Send(std::move(frame));
}

GameServer::GameServer(Settings settings, std::shared_ptr<Line> line)
	: mStation(std::make_unique<Station>(std::move(settings), std::move(line)))
{
}
GameServer::~GameServer() = default;

int GameServer::Port() const
{
	return mStation->settings.port;
}

int GameServer::WebPort() const
{
	return mStation->settings.webPort;
}

bool GameServer::IsUsed() const
{
	bool isUsed = false;
	mStation->Do([&] { isUsed = !mStation->clients.empty() || mStation->web.IsVisited(); });
	return isUsed;
}

void GameServer::Do(std::function<void()> work) const
{
	mStation->Do(std::move(work));
}

void GameServer::Arrange(const std::string &account, const std::function<void(Request &)> &change)
{
	mStation->Do([&] {
		GSProto::CSMessage nothing;
		std::string id = account;
		Request request{nothing, id, mStation->data, mStation->settings.clock(), mStation->store};
		Store::Change kept(request.store);
		if (!AccountExists(request, id))
			MakeAccount(request);
		change(request);
		kept.Keep();
	});
}

void GameServer::CutConnections()
{
	mStation->Do([&] {
		while (!mStation->clients.empty())
			(*mStation->clients.begin())->Close();
	});
}

void GameServer::Push(const GSProto::SCMessage &message)
{
	mStation->Do([&] {
		for (const auto &client : std::set(mStation->clients)) // who does not read is dropped
			mStation->Send(*client, message);
	});
}

void GameServer::Stop()
{
	mStation->Do([&] { mStation->Shut(); });
}

void GameServer::Start()
{
	mStation->Do([&] { mStation->Open(); });
}
