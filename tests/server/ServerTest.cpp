#include "engine/Files.h"
#include "engine/Gzip.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Web.h"
#include "engine/World.h"
#include "login/LoginManager.h"
#include "login/StartDocument.h"
#include "net/PBNetworkWrapper.h"
#include "net/QVNetworkManager.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/gs_message.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "server/GameServer.h"
#include "server/Request.h"
#include "server/Store.h"
#include "support/BuildFolder.h"
#include "support/Patience.h"
#include "support/Peer.h"
#include "support/TroubledServer.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <deque>
#include <filesystem>
#include <fstream>
#include <set>

using namespace GSProto;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace {
GameServer::Settings ServerWith(const std::string &file)
{
	return {.dataFolder = BuildFolder() + "/data", .file = file, .clock = [] { return 1'700'000'000'000; }};
}
}

// The server as players have it: a program of its own.
class ServerProcess {
public:
	explicit ServerProcess(const std::string &file)
	{
		const std::string command = "echo $$; exec " + Quoted(BuildFolder() + "/fenro-server") +
									" --port 0 --web-port 0 --file " + Quoted(file);
		mOutput = popen((command + " 2>&1").c_str(), "r");
		if (std::fscanf(mOutput, "%d the game server listens on port %d", &mProcess, &port) != 2)
			throw std::runtime_error("fenro-server does not start");
	}
	~ServerProcess() { Kill(); }
	void Kill()
	{
		if (!mOutput)
			return;
		kill(mProcess, SIGKILL);
		pclose(std::exchange(mOutput, nullptr));
	}

	int port = 0;

private:
	FILE *mOutput;
	int mProcess = 0;
};

// Speaks with the server over the game's own link.
class Server : public testing::Test {
protected:
	Server()
	{
		PBNetworkWrapper::Init();
		PBNetworkWrapper::mConnectEvent.Add([this](bool isSuccess) { isConnected = isSuccess; });
		PBNetworkWrapper::mRecvEvent.Add([this](const SCMessage &message) { answers.push_back(message); });
		Connect(server->Port());
	}
	~Server() override { World::End(); }

	void Connect(int port)
	{
		isConnected = false;
		PBNetworkWrapper::Connect("127.0.0.1", port);
		StepUntil(QVNetworkManager::RunNetwork, [this] { return isConnected; });
	}
	SCMessage NextAnswer()
	{
		StepUntil(QVNetworkManager::RunNetwork, [this] { return !answers.empty(); });
		SCMessage answer = answers.empty() ? SCMessage() : answers.front();
		answers.clear();
		return answer;
	}
	SCMessage Ask(const CSMessage &question)
	{
		PBNetworkWrapper::SendData(question);
		return NextAnswer();
	}
	SCMessage Ask(int command)
	{
		CSMessage question;
		question.iCmd = command;
		return Ask(question);
	}
	std::string LogIn(const std::string &account = "")
	{
		CSMessage question;
		question.iCmd = CMD_RS_AUTH;
		question.reqAuth.Make().accountInfo.Make().strUUID = account;
		return Ask(question).scAuth->strUUID;
	}

	CMD_QUERY_PLAYER_DIY_MAP_SC Board(int rule = 1000)
	{
		CSMessage question;
		question.iCmd = CMD_QUERY_PLAYER_DIY_MAP;
		question.csQueryPlayerDIYMap.Make().iGameRule = rule;
		return *Ask(question).scQueryPlayerDIYMap;
	}
	static CSMessage SaveOf(int layer, const std::string &text)
	{
		CSMessage question;
		question.iCmd = CMD_SAVE_PLAYER_DIY_MAP;
		auto &save = question.csSavePlayerDIYMap.Make();
		save.iIndex = layer;
		save.stPlayerMap.Make().iGameRule = 1000;
		save.stPlayerMap->strMap = Gzip(text);
		return question;
	}
	// Returns the elements of the home board with another one in the first cell.
	static std::string Changed(const CMD_QUERY_PLAYER_DIY_MAP_SC &board)
	{
		return "777" + Gunzip(board.lstPlayerMap[1]->strMap).substr(1);
	}

	std::unique_ptr<TroubledServer> server = std::make_unique<TroubledServer>(ServerWith(":memory:"));
	bool isConnected = false;
	std::vector<SCMessage> answers;
	std::vector<std::string> errors;
	const LogListener listener{[this](LogLevel level, std::string_view text) {
		if (level == LogLevel::Error)
			errors.emplace_back(text);
	}};
};

TEST_F(Server, ANewPlayerComesToTheHomeBoard)
{
	EXPECT_TRUE(Ask(CMD_GET_RSLIST).scRsList->szIpList.empty());
	std::string account = LogIn();
	EXPECT_THAT(account, SizeIs(32));
	EXPECT_EQ(Ask(CMD_PING).scPing->iTimeMilliseconds, 1'700'000'000'000u);
	EXPECT_EQ(Ask(CM_QUERY_ACCOUNT_PROFILE).scQueryProfile->profile->strName, "PLAYER1");

	auto assets = Ask(CMD_QUERY_ASSETS).scQueryAssets;
	EXPECT_EQ(assets->assets->iGold, 500);
	EXPECT_EQ(assets->assets->iNow, 1'700'000'000u);
	EXPECT_TRUE(assets->assets->playerAction);
	EXPECT_EQ(Ask(CMD_QUERY_SEGMENT).scSegment->accountInfo->strUUID, account);
	EXPECT_TRUE(Ask(CMD_REQ_IF_SKIP_GUID).scReqIfSkipGuid->bSkipGuid);

	for (int rule : {1000, 1001, 1002}) {
		auto board = Board(rule);
		EXPECT_EQ(board.iGameRule, rule);
		ASSERT_THAT(board.lstPlayerMap, SizeIs(6));
		EXPECT_TRUE(board.lstPlayerMap[1]->mapAddtion);
		EXPECT_EQ(board.lstPlayerMap[1]->strMap, board.strMapElement);
		EXPECT_THAT(Split(Gunzip(board.lstPlayerMap[2]->strMap), '\n'), SizeIs(rule == 1000   ? 45
																			   : rule == 1001 ? 40
																							  : 20));
		EXPECT_THAT(Decode<stExternInfo>(board.byCompressedExternInfo).lstUnlockFlag, SizeIs(1));
	}
}

TEST_F(Server, SaysWhyItCannotRun)
{
	auto problemOf = [](GameServer::Settings settings) -> std::string {
		settings.dataFolder = BuildFolder() + "/data";
		try {
			GameServer server(settings);
		} catch (const std::exception &error) {
			return error.what();
		}
		return "";
	};
	EXPECT_EQ(problemOf({.days = 2, .level = 5, .garden = "home"}), "");
	EXPECT_THAT(problemOf({.level = 99}), HasSubstr("levels go from 1 to"));
	EXPECT_THAT(problemOf({.garden = "island"}), HasSubstr("home")) << "it is smaller";
	EXPECT_THAT(problemOf({.file = "/proc/1/garden.sqlite"}), HasSubstr("/proc/1/garden.sqlite"));
	const std::string taken = std::to_string(server->WebPort());
	EXPECT_THAT(problemOf({.port = server->WebPort()}), HasSubstr("another program has port " + taken));
	EXPECT_THAT(problemOf({.webPort = server->WebPort()}), HasSubstr("another program has port " + taken));
	EXPECT_EQ(problemOf({.usualPort = server->Port(), .usualWebPort = server->WebPort()}), "") << "others do as well";
}

TEST_F(Server, AKillLosesNothingThatWasAcknowledged)
{
	std::string file = testing::TempDir() + "/server" + std::to_string(getpid()) + ".sqlite";
	ServerProcess victim(file);
	Connect(victim.port);
	std::string account = LogIn();
	std::string elements = Changed(Board());
	EXPECT_EQ(Ask(SaveOf(1, elements)).scSavePlayerDIYMap->iIndex, 1);
	CSMessage counters;
	counters.iCmd = CMD_CHANGE_COREPROP;
	counters.csChangeCoreprop.Make().strProp = "1#1#501#1#9#-1#1#12#30";
	EXPECT_EQ(Ask(counters).scChangeCoreprop->iResult, 0);
	CSMessage flags;
	flags.iCmd = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO;
	stExternInfo unlocked;
	unlocked.lstUnlockFlag = {101, 102};
	unlocked.lstElementFlag = {5};
	auto &save = flags.csSsavePlayerdiymapExterninfo.Make();
	save.eSaveType = enSaveMapExternInfoType_UnlockFlag;
	save.iGameRule = 1000;
	save.byExternBuf = Gzip(Encode(unlocked));
	EXPECT_EQ(Ask(flags).scSavePlayerdiymapExterninfo->eSaveType, enSaveMapExternInfoType_UnlockFlag);
	victim.Kill();

	GameServer next(ServerWith(file));
	Connect(next.Port());
	EXPECT_EQ(LogIn(account), account);
	auto board = Board();
	EXPECT_EQ(Gunzip(board.lstPlayerMap[1]->strMap), elements);
	EXPECT_NE(board.strMapElement, board.lstPlayerMap[1]->strMap);
	auto state = Decode<stExternInfo>(board.byCompressedExternInfo);
	EXPECT_THAT(state.lstUnlockFlag, ElementsAre(101, 102));
	EXPECT_TRUE(state.lstElementFlag.empty()); // this save was for another list
	auto assets = Ask(CMD_QUERY_ASSETS).scQueryAssets->assets;
	EXPECT_EQ(assets->iGold, 501);
	EXPECT_EQ(assets->iCostIron, 100);
	EXPECT_EQ(assets->iArenaMoney, 30);
	for (const char *ending : {"", "-wal", "-shm", ".last", ".former"})
		std::filesystem::remove(file + ending);
}

// The file holds all gardens of this machine.
TEST_F(Server, ADamagedFileCostsNoGarden)
{
	const std::string file = testing::TempDir() + "/damaged" + std::to_string(getpid()) + ".sqlite";
	std::string account, elements;
	{
		GameServer whole(ServerWith(file));
		Connect(whole.Port());
		account = LogIn();
		elements = Changed(Board());
		Ask(SaveOf(1, elements));
	}
	const std::function<void()> damages[] = {[&] { std::ofstream(file) << ""; },
		[&] { std::ofstream(file) << "garbage"; },
		[&] { std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2); },
		[&] {
			std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
			bytes.seekp(4096);
			bytes << std::string(4096, '\xAA');
		},
		[&] { // now it claims to have a later format
			std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
			bytes.seekp(47);
			bytes << '\xAA';
		},
		[&] { // one wrong byte, which leaves the file as whole as before
			std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
			const std::string all(std::istreambuf_iterator<char>(bytes), {});
			bytes.seekp(all.find(Gzip(elements).substr(0, 100)) + 50);
			bytes << '\xAA';
		}};
	for (const auto &damage : damages) {
		damage();
		GameServer mended(ServerWith(file));
		Connect(mended.Port());
		EXPECT_EQ(LogIn(account), account);
		EXPECT_EQ(Gunzip(Board().lstPlayerMap[1]->strMap), elements);
	}
	std::filesystem::remove(file);
	GameServer anew(ServerWith(file));
	Connect(anew.Port());
	EXPECT_NE(LogIn(account), account) << "who deletes the file begins anew";
	EXPECT_TRUE(std::filesystem::exists(file + ".former"));
}

// Damaged values are dropped when there is no copy to mend them from. The copy that is made then can mend later damage.
TEST(KeptValues, AreMendedAgainAfterALostCopy)
{
	const std::string file = testing::TempDir() + "/values" + std::to_string(getpid()) + ".sqlite";
	const std::string place = "GSProto.stExternInfo";
	Store store(file);
	store.Write("one", place, "");
	std::filesystem::remove(file + ".last");
	store.Write("two", place, "\xFF");
	store.KeepCopy();
	store.Write("one", place, "\xFF");
	store.KeepCopy();
	EXPECT_EQ(store.Read("one", place), "");
	EXPECT_EQ(store.Read("two", place), std::nullopt);
}

// While this object lives, no file can grow beyond this size, as on a disk that is nearly full.
class NoRoom {
public:
	explicit NoRoom(rlim_t bytes)
	{
		std::signal(SIGXFSZ, SIG_IGN);
		getrlimit(RLIMIT_FSIZE, &mBefore);
		const rlimit now{bytes, mBefore.rlim_max};
		setrlimit(RLIMIT_FSIZE, &now);
	}
	~NoRoom() { setrlimit(RLIMIT_FSIZE, &mBefore); }

private:
	rlimit mBefore{};
};

TEST(KeptValues, OutliveAFullDisk)
{
	const std::string file = testing::TempDir() + "/full" + std::to_string(getpid()) + ".sqlite";
	const std::string garden(100'000, 'x');
	{
		Store store(file);
		std::filesystem::copy_file(file + ".last", file + ".older");
		store.Write("one", "garden", garden);
	}
	std::filesystem::rename(file + ".older", file + ".last");
	{
		const NoRoom disk(20'000);
		EXPECT_THROW(Store store(file), std::exception);
	}
	{
		Store store(file);
		EXPECT_EQ(store.Read("one", "garden"), garden) << "a file that could not be looked at was not damaged";
		const NoRoom disk(50'000);
		store.KeepCopy();
		EXPECT_FALSE(std::filesystem::exists(file + ".last.new")) << "it would take the room that is left";
	}
	std::ofstream(file) << "damaged";
	{
		const NoRoom disk(50'000);
		EXPECT_THROW(Store store(file), std::exception);
	}
	EXPECT_EQ(Store(file).Read("one", "garden"), garden);
	EXPECT_EQ(ReadFile(file + ".damaged"), "damaged") << "somebody may still mend it";
	for (const char *ending : {"", ".last", ".damaged"})
		std::filesystem::remove(file + ending);
}

// The damaged file stays, even after a second attempt to play, as somebody may still repair it.
TEST(KeptValues, ADamagedFileGivesWayToNoDamagedCopy)
{
	const std::string file = testing::TempDir() + "/both" + std::to_string(getpid()) + ".sqlite";
	std::ofstream(file) << "damaged";
	std::ofstream(file + ".last") << "damaged, too";
	for (int start = 0; start < 2; start++)
		EXPECT_THROW(Store store(file), std::exception);
	EXPECT_EQ(ReadFile(file), "damaged");
	for (const char *ending : {"", ".last"})
		std::filesystem::remove(file + ending);
}

// A player whose game runs for days loses no days when the file is damaged.
TEST_F(Server, ACopyIsMadeWhileSomebodyPlays)
{
	const std::string file = testing::TempDir() + "/copied" + std::to_string(getpid()) + ".sqlite";
	std::atomic<std::int64_t> now = 1'700'000'000'000;
	GameServer::Settings settings = ServerWith(file);
	settings.clock = [&] { return now.load(); };
	GameServer playing(settings);
	Connect(playing.Port());
	const std::string account = LogIn(), elements = Changed(Board());
	Ask(SaveOf(1, elements));
	now += 3'600'000;
	Ask(CMD_PING);
	Ask(CMD_PING); // the server makes the copy after its answer
	const std::string copy = file + ".copy";
	std::filesystem::copy_file(file + ".last", copy);
	GameServer next(ServerWith(copy));
	Connect(next.Port());
	EXPECT_EQ(LogIn(account), account);
	EXPECT_EQ(Gunzip(Board().lstPlayerMap[1]->strMap), elements);
}

// If the ping got no answer, the game would tell the player that his connection is broken.
TEST_F(Server, ANewDayWithoutRoomToCountItEndsNoConnection)
{
	const std::string file = testing::TempDir() + "/midnight" + std::to_string(getpid()) + ".sqlite";
	std::atomic<std::int64_t> now = 1'700'000'000'000;
	GameServer::Settings settings = ServerWith(file);
	settings.clock = [&] { return now.load(); };
	GameServer playing(settings);
	Connect(playing.Port());
	LogIn();
	now += 86'400'000;
	const NoRoom disk(20'000);
	EXPECT_EQ(Ask(CMD_PING).iCmd, CMD_PING);
	EXPECT_EQ(Ask(CMD_KEEP_ALIVE).iCmd, CMD_ERROR_MSG);
}

TEST_F(Server, NoSingleProgramFillsIt)
{
	std::atomic<std::int64_t> now = 1'700'000'000'000;
	GameServer::Settings settings = ServerWith(":memory:");
	settings.clock = [&] { return now.load(); };
	server = std::make_unique<TroubledServer>(settings);
	Connect(server->Port());
	auto play = [this] { Ask(SaveOf(1, Changed(Board()))); };
	const std::string first = LogIn();
	play();
	now -= 86'400'000; // a clock that is put right keeps nobody out
	EXPECT_EQ(LogIn().size(), 32u);
	std::vector<std::string> accounts;
	for (int i = 0; i < 200; i++)
		accounts.push_back(LogIn());
	EXPECT_EQ(std::ranges::count_if(accounts, [](const auto &id) { return id.size() == 32; }), 200)
		<< "none is kept out";
	EXPECT_EQ(LogIn(first), first) << "who has a garden gets in";
	int kept = 0;
	server->Arrange(
		first, [&](Request &request) { kept = int(request.store.AccountsWith(AccountProfile::Info().name).size()); });
	EXPECT_LE(kept, 31);

	for (int i = 0; i < 100 && !LogIn().empty(); i++)
		play();
	EXPECT_EQ(LogIn(), "") << "a garden in which somebody has played gives way to nobody";
	now += 120'000;
	EXPECT_EQ(LogIn().size(), 32u);

	// Who connects and says nothing is the first to go.
	for (int port : {server->Port(), server->WebPort()}) {
		std::deque<Peer> silent;
		for (int i = 0; i < 200; i++)
			silent.emplace_back(port);
		StepUntil([] {}, [&] { return silent[100].IsLeft(); });
		EXPECT_FALSE(silent.back().IsLeft());
	}
	EXPECT_EQ(Ask(CMD_PING).iCmd, CMD_PING);
}

TEST_F(Server, BadRequestsGetAnErrorAndHarmNothing)
{
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scErrorMsg->iErrorCode, en_ErrorCode_Permission);
	LogIn();
	std::string elements = Gunzip(Board().lstPlayerMap[1]->strMap);

	CSMessage noGzip = SaveOf(1, elements);
	noGzip.csSavePlayerDIYMap->stPlayerMap->strMap = "no archive";
	CSMessage noMap = SaveOf(1, elements);
	noMap.csSavePlayerDIYMap->stPlayerMap->iGameRule = 7;
	CSMessage noBody;
	noBody.iCmd = CMD_SAVE_PLAYER_DIY_MAP;
	for (const CSMessage &bad : {noGzip, noMap, noBody, SaveOf(1, "1,2,3"), SaveOf(2, elements),
			 SaveOf(1, "x" + elements), SaveOf(1, "-1" + elements.substr(1))})
		EXPECT_EQ(Ask(bad).iCmd, CMD_ERROR_MSG);
	EXPECT_EQ(Ask(4711).iCmd, CMD_ERROR_MSG);
	QVNetworkManager::SendData(std::string("\0\4\xff\xff", 4)); // bytes that are no message
	EXPECT_EQ(NextAnswer().iCmd, CMD_ERROR_MSG);
	EXPECT_EQ(Gunzip(Board().lstPlayerMap[1]->strMap), elements);
	QVNetworkManager::SendData(std::string("\x80\0\0", 3)); // an impossible length
	EXPECT_EQ(NextAnswer().iCmd, CMD_ERROR_MSG);
	StepUntil(QVNetworkManager::RunNetwork, [this] { return !isConnected; });
	Connect(server->Port());
	EXPECT_EQ(Ask(CMD_PING).iCmd, CMD_PING);
	EXPECT_GE(errors.size(), 10u);
}

// Any page in a browser can send something to this port.
TEST_F(Server, HearsNobodyWhoBeginsWithNonsense)
{
	QVNetworkManager::SendData(std::string("\0\4\xff\xff\0\4\xff\xff", 8));
	StepUntil(QVNetworkManager::RunNetwork, [this] { return !isConnected; });
	EXPECT_FALSE(isConnected);
	EXPECT_THAT(answers, SizeIs(1));
}

TEST_F(Server, MisbehavesWhenATestWantsIt)
{
	std::string account = LogIn();
	std::string before = Gunzip(Board().lstPlayerMap[1]->strMap), after = Changed(Board());
	server->RefuseNext(CMD_SAVE_PLAYER_DIY_MAP);
	EXPECT_EQ(Ask(SaveOf(1, after)).scSavePlayerDIYMap->iResult, 1);
	EXPECT_EQ(Gunzip(Board().lstPlayerMap[1]->strMap), before);

	server->HoldAnswers(CMD_SAVE_PLAYER_DIY_MAP);
	PBNetworkWrapper::SendData(SaveOf(1, after));
	EXPECT_EQ(Ask(CMD_PING).iCmd, CMD_PING);
	server->ReleaseAnswers();
	EXPECT_EQ(NextAnswer().iCmd, CMD_SAVE_PLAYER_DIY_MAP);

	SCMessage kickOff;
	kickOff.iCmd = CMD_KICK_OFF;
	kickOff.scKickOff.Make().iReason = enKickOffReason_Maintain;
	server->Push(kickOff);
	EXPECT_EQ(NextAnswer().scKickOff->iReason, enKickOffReason_Maintain);

	server->ForgetNextLogIn();
	EXPECT_NE(LogIn(account), account);
	EXPECT_EQ(LogIn(account), account);

	server->Arrange("rich", [](Request &request) {
		auto assets = request.Load<AccountAssets>();
		assets.iGold = 7000;
		request.Save(assets);
	});
	EXPECT_EQ(LogIn("rich"), "rich");
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->iGold, 7000);

	auto isLost = [this] { return !isConnected; };
	server->BreakLine(0, Line::AnswerLost);
	PBNetworkWrapper::SendData(SaveOf(1, after));
	StepUntil(QVNetworkManager::RunNetwork, isLost);
	EXPECT_TRUE(answers.empty());
	Connect(server->Port());
	EXPECT_EQ(Ask(CMD_PING).iCmd, CMD_PING); // the server knows of the connection
	server->CutConnections();
	StepUntil(QVNetworkManager::RunNetwork, isLost);

	server->Stop();
	PBNetworkWrapper::Connect("127.0.0.1", server->Port());
	isConnected = true;
	StepUntil(QVNetworkManager::RunNetwork, isLost);
	server->Start();
	Connect(server->Port());
	EXPECT_EQ(LogIn(account), account);
	EXPECT_EQ(Gunzip(Board().lstPlayerMap[1]->strMap), after);
}

TEST_F(Server, TheStartDocumentNamesTheServer)
{
	std::string address = "http://127.0.0.1:" + std::to_string(server->WebPort());
	WebRequest start = WebGet(address + "/fenro/1.11.0-google.json?a=1"),
			   news = WebPost(address + "/news", {{"lang", "en"}});
	StepUntil([] { World::Frame(0); }, [&] { return start.IsDone() && news.IsDone(); });
	const auto document = LoginJosnData::Read(start.Answer().text);
	EXPECT_FALSE(document->IsInMaintenance());
	startDocument::accepted = document;
	for (const bool isNewer : {false, true}) { // whether the game is newer than the server
		LoginManager &login = LoginManager::GetInstance();
		login.mExperienceService = isNewer;
		login.InitZone();
		ASSERT_EQ(login.mZones.size(), 1u);
		EXPECT_EQ(login.mZones[0].mPort, server->Port());
	}
	EXPECT_EQ(news.Answer().status, 200);
}
