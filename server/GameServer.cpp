#include "server/GameServer.h"

#include "engine/Log.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "server/Account.h"
#include "server/Answers.h"
#include "server/Beginning.h"
#include "server/Connection.h"
#include "server/Doors.h"
#include "server/WebDoor.h"
#include "server/WebServer.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>

#include <algorithm>
#include <chrono>
#include <future>
#include <thread>
#include <vector>

namespace {
using boost::asio::ip::tcp;

constexpr std::int64_t PauseBetweenCopies = 3'600'000; // milliseconds

std::int64_t MachineClock()
{
	auto now = std::chrono::system_clock::now().time_since_epoch();
	return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}
}

// All of the server that works on its own thread.
struct GameServer::Station final : Connection::Server {
	Station(const Settings &settings, std::shared_ptr<Line> line);
	~Station();

	// Runs a function on the server's thread, and returns when it is done.
	void Do(std::function<void()> work);
	void Open();
	void Shut();
	void CutConnections();

	void Welcome(tcp::socket socket);
	void MakeRoom();
	void Answer(Connection &player, std::string_view body) override;
	void Forget(Connection &player) override { std::erase(players, player.shared_from_this()); }
	Connection *FindPlayer(const std::string &account);
	void KickOffOthers(const Connection &player);
	void KeepCopy();

	GameData data;
	ServerSettings &settings{data.settings};
	boost::asio::io_context io;
	boost::asio::executor_work_guard<boost::asio::io_context::executor_type> work{io.get_executor()};
	Door door{io, [this](tcp::socket socket) { Welcome(std::move(socket)); }};
	Store store;
	std::vector<std::shared_ptr<Connection>> players; // the oldest first; some have not logged in yet
	NewPlayers newPlayers;
	std::int64_t copyTime = 0;
	WebServer web{data};
	WebDoor webDoor{io, web};
	const std::shared_ptr<Line> line;
	std::thread thread;
};

GameServer::Station::Station(const Settings &wanted, std::shared_ptr<Line> line)
	: data(GameData::Load(wanted.dataFolder)), store(wanted.file), line(std::move(line))
{
	settings = wanted;
	CheckBeginning(data);
	settings.clock = [clock = wanted.clock ? wanted.clock : MachineClock,
						 ahead = settings.days * std::int64_t(86'400'000)] { return clock() + ahead; };
	copyTime = settings.clock(); // the store has just made a copy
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
	settings.port = door.Open(settings.port, settings.usualPort);
	settings.webPort = webDoor.Open(settings.webPort, settings.usualWebPort);
	web.NamePorts(settings.port, settings.webPort);
}

void GameServer::Station::Shut()
{
	door.Shut();
	webDoor.Shut();
	CutConnections();
}

void GameServer::Station::CutConnections()
{
	while (!players.empty())
		players.back()->Close();
}

void GameServer::Station::Welcome(tcp::socket socket)
{
	const auto player = std::make_shared<Connection>(*this, std::move(socket));
	players.push_back(player);
	MakeRoom();
	player->Open();
}

void GameServer::Station::MakeRoom()
{
	const auto isStranger = [](const auto &player) { return player->account.empty(); };
	if (std::size_t(std::ranges::count_if(players, isStranger)) > MostStrangers)
		(*std::ranges::find_if(players, isStranger))->Close();
}

void GameServer::Station::Answer(Connection &player, std::string_view body)
{
	GSProto::CSMessage message;
	try {
		message = Decode<GSProto::CSMessage>(body);
	} catch (const FormatError &error) {
		player.Complain(error.what());
		if (!player.hasSpoken)
			player.CloseWhenSent(); // any page in a browser can send something here
		return;
	}
	player.hasSpoken = true;
	const Line::Fate fate = line->FateOf(message, player.shared_from_this());
	if (fate == Line::Unnoticed)
		return;
	if (fate == Line::RequestLost)
		return player.Close();

	Request request{message, player.account, data, settings.clock(), store};
	request.isHere = [this](const std::string &account) { return FindPlayer(account) != nullptr; };
	request.mayBegin = [this] { return newPlayers.TakePlace(settings.clock()); };
	AnswerRequest(request, fate == Line::Refused);
	if (message.reqAuth)
		KickOffOthers(player);
	if (fate == Line::AnswerLost)
		return player.Close();
	for (GSProto::SCMessage &answer : request.answers)
		line->Carry(message.iCmd, [player = player.weak_from_this(), answer = std::move(answer)] {
			if (const auto to = player.lock())
				to->Send(answer);
		});
	for (const auto &[account, heard] : request.toOthers)
		if (Connection *other = FindPlayer(account))
			other->Send(heard);
	KeepCopy();
}

// Returns the connection of the player of this account; null when nobody plays there now.
Connection *GameServer::Station::FindPlayer(const std::string &account)
{
	const auto player = std::ranges::find(players, account, [](const auto &player) { return player->account; });
	return player == players.end() || account.empty() ? nullptr : player->get();
}

// Closes all other connections of the same account: two games would write over each other's boards.
void GameServer::Station::KickOffOthers(const Connection &player)
{
	const GSProto::SCMessage message{.iCmd = GSProto::CMD_KICK_OFF,
		.scKickOff = GSProto::CMD_KICK_OFF_SC{.iReason = GSProto::enKickOffReason_SameAccount}};
	for (const auto &other : std::vector(players))
		if (other.get() != &player && !player.account.empty() && other->account == player.account) {
			other->account.clear();
			other->Send(message);
			other->CloseWhenSent();
		}
}

// Copies the gardens once an hour, so that a game that is open for days loses no days when the file is damaged.
void GameServer::Station::KeepCopy()
{
	const std::int64_t now = settings.clock();
	if (now >= copyTime && now < copyTime + PauseBetweenCopies)
		return;
	copyTime = now;
	store.KeepCopy();
}

GameServer::GameServer(const Settings &settings, std::shared_ptr<Line> line)
	: mStation(std::make_unique<Station>(settings, std::move(line)))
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
	mStation->Do([&] { isUsed = !mStation->players.empty() || mStation->webDoor.IsVisited(); });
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
	mStation->Do([&] { mStation->CutConnections(); });
}

void GameServer::Push(const GSProto::SCMessage &message)
{
	mStation->Do([&] {
		for (const auto &player : std::vector(mStation->players)) // a copy, as Send removes players who do not read
			player->Send(message);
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
