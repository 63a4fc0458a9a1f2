#include "support/RoadTest.h"

#include "board/TileMapEditorManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "engine/DateTime.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Preferences.h"
#include "engine/ProtectedStore.h"
#include "engine/Time.h"
#include "engine/input/Touches.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/BoardCounters.h"
#include "login/LoginEvents.h"
#include "login/LoginManager.h"
#include "login/QVZoneStatus.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "net/FrameReader.h"
#include "platform/HomeTill.h"
#include "platform/PlayerElsewhere.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "support/CallbacksMayFail.h"
#include "support/Peer.h"
#include "support/Scene.h"
#include "support/ScriptedServices.h"
#include "windows/UINetTipsSgl.h"

#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <sys/file.h>
#include <unistd.h>

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Gt;
using testing::HasSubstr;
using testing::Lt;
using testing::MatchesRegex;

TEST_F(RoadTest, LeadsToTheBoardWithoutAClickAndToTheSamePlayerAgain)
{
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	const std::string account = Account();
	EXPECT_EQ(account.size(), 32u);
	Start();
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	EXPECT_EQ(Account(), account);
	EXPECT_THAT(log, Not(Contains(HasSubstr(account)))) << "for a guest it is the key to the account";
}

// A server whose file was moved away for a while must not cost the player his garden.
TEST_F(RoadTest, AGardenThatTheServerHasLostIsOfferedWhenItIsBack)
{
	SetService<Purchases>(std::make_unique<HomeTill>());
	TimeUntil(IsOnBoard);
	const std::string old = Account(), right = "MessageBox/Root/Frame/Right";
	const std::string order = std::string("HomeTill ") + BuildSystemConfig::APP_ID + ".pack60";
	PlayerNotes::Set(order, "paid, and not confirmed");
	const auto isAsked = [] { return BoxText().starts_with("This server does not know your garden."); };
	server->ForgetNextLogIn();
	Start();
	EXPECT_THAT(TimeUntil(isAsked), Lt(5));
	server->BreakLine(0, Line::RequestLost);
	server->DelayAnswers(500);
	EXPECT_THAT(TimeUntil([] { return BoxText().empty(); }), Lt(10)) << "the files came back before he had answered";
	EXPECT_TRUE(player.Sees("UILogoRoot/Download/Net")) << "the wait for the server goes on";
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(10));
	player.Pass(1);
	EXPECT_EQ(BoxText(), "");
	server->DelayAnswers(0);
	server->ForgetNextLogIn();
	Start();
	EXPECT_THAT(TimeUntil(isAsked), Lt(5));
	player.Pass(40);
	EXPECT_EQ(Account(), old) << "nothing is decided before the player has";
	player.Click(right);
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	EXPECT_NE(Account(), old);
	Start();
	EXPECT_THAT(TimeUntil([] { return BoxText().starts_with("Your old garden is here"); }), Lt(10));
	EXPECT_TRUE(IsOnBoard());
	player.Pass(0.3f);
	player.Click(right);
	EXPECT_THAT(TimeUntil([&] { return Account() == old && IsOnBoard() && BoxText().empty(); }), Lt(10));
	EXPECT_THAT(TimeUntil([&] { return PlayerNotes::Get(order).empty(); }), Lt(10))
		<< "what this player has paid for comes at once, not with the next start";
	EXPECT_THAT(log, Not(Contains(HasSubstr(" failed in its "))));
	SetService<Purchases>(nullptr);
}

TEST_F(RoadTest, AFullDiskIsToldWhereTheSignInEnds)
{
	server->HoldAnswers(GSProto::CMD_RS_AUTH);
	player.Pass(2.5f);
	GSProto::SCMessage full{.iCmd = GSProto::CMD_ERROR_MSG};
	full.scErrorMsg.Make().iErrorCode = 99;
	server->Push(full);
	EXPECT_THAT(TimeUntil([] { return BoxText().starts_with("The disk is full."); }), Lt(1));
	player.Pass(0.3f);
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(0.3f);
	EXPECT_TRUE(IsFormOpen());
	server->ReleaseAnswers();
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
}

// A player who has to update the game can also leave it.
TEST_F(RoadTest, TheBackKeyIsNoUpdate)
{
	document.text = Document({1}, R"("min_version": "99.0.0.0", "app_update_url": "http://new.example", )");
	Start();
	player.Pass(3);
	const std::string old = BoxText();
	for (const char *answer : {"Left", "Right"}) {
		EXPECT_EQ(BoxText(), old);
		Input::BackKey(true);
		player.Pass(0.3f);
		Input::BackKey(false);
		EXPECT_NE(BoxText(), old);
		player.Click(std::string("MessageBox/Root/Frame/") + answer);
		player.Pass(0.3f);
	}
	EXPECT_TRUE(World::HasQuit());
}

// The server may leave it to the game to make the profile.
TEST_F(RoadTest, ANewPlayerGetsANameOfTheGame)
{
	TimeUntil(IsOnBoard);
	GSProto::SCMessage welcome{.iCmd = GSProto::CMD_RS_AUTH};
	welcome.scAuth = GSProto::CMD_RS_AUTH_SC{.strUUID = Account(), .bNewRole = true};
	Start();
	server->HoldAnswers(GSProto::CMD_RS_AUTH);
	player.Pass(2.5f);
	server->Push(welcome);
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	EXPECT_THAT(Preferences::GetText(LocalConstKey::NickName), MatchesRegex("PLAYER[0-9]{6}"));
}

TEST_F(RoadTest, WhoIsNewIsCountedOnce)
{
	auto &analytics = Script<ScriptedGameAnalytics, GameAnalytics>();
	TimeUntil(IsOnBoard);
	const std::string account = Account(), loggedIn = "logged in " + account;
	EXPECT_THAT(analytics.heard, testing::IsSupersetOf({"registered " + account + " as " + account + " by 688085",
									 "created " + account, loggedIn}));
	analytics.heard.clear();
	Start();
	TimeUntil(IsOnBoard);
	EXPECT_THAT(analytics.heard, Contains(loggedIn));
	EXPECT_THAT(analytics.heard, testing::Not(Contains("created " + account)));
	SetService<GameAnalytics>(nullptr);
}

TEST_F(RoadTest, AConnectionThatBreaksAtAnyStepIsMadeAgain)
{
	using namespace GSProto;
	for (int step : {CMD_GET_RSLIST, CMD_RS_AUTH, CM_QUERY_ACCOUNT_PROFILE, CMD_QUERY_ASSETS, CMD_QUERY_SEGMENT,
			 CMD_REQ_IF_SKIP_GUID, CMD_QUERY_PLAYER_DIY_MAP}) {
		SCOPED_TRACE(step);
		Start();
		server->HoldAnswers(step);
		player.Pass(2.5f);
		EXPECT_FALSE(IsOnBoard());
		server->CutConnections();
		server->ReleaseAnswers();
		EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	}
}

TEST_F(RoadTest, ASlowLineLeadsToTheBoard)
{
	using namespace GSProto;
	double sinceAnswer = 4;
	bool wasFormOpen = false;
	server.atFrameEnd = [&] {
		wasFormOpen |= IsFormOpen();
		sinceAnswer += Time::UnscaledDelta();
		if (sinceAnswer < 4)
			return;
		sinceAnswer = 0;
		server->ReleaseAnswers();
		for (int command : {CMD_PING, CMD_GET_RSLIST, CMD_RS_AUTH, CM_SET_ACCOUNT_PROFILE, CMD_QUERY_ASSETS,
				 CMD_QUERY_SEGMENT, CMD_REQ_IF_SKIP_GUID, CMD_QUERY_PLAYER_DIY_MAP})
			server->HoldAnswers(command);
	};
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(40));
	EXPECT_EQ(Count("DoRealLogin"), 1);
	EXPECT_EQ(Count("ReConnect"), 0);
	EXPECT_FALSE(wasFormOpen);
	server.atFrameEnd = {};
	server->ReleaseAnswers();
}

// This holds whether or not the server had taken the diamonds before the connection broke.
TEST_F(RoadTest, APurchaseSurvivesTheConnection)
{
	TimeUntil(IsOnBoard);
	player.Pass(1);
	struct Case {
		const char *name;
		bool isHeardByServer, isLeftThroughLogo;
	};
	for (const Case &entry : {Case{"the answer is lost", true, false}, Case{"the question is lost", false, false},
			 Case{"the buyer is gone, the answer too", true, true}, Case{"the buyer is gone", false, true}}) {
		SCOPED_TRACE(entry.name);
		const BoardCounters &counters = BoardCounters::GetInstance();
		const int diamonds = counters.Get(eP_Diamond), gold = counters.Get(eP_Gold);
		std::vector<bool> answers;
		server->HoldAnswers(GSProto::CMD_EXCHANGE_SOMETHING);
		if (!entry.isHeardByServer)
			server->Stop();
		ShopFactory::RemoveResource({{.iType = 1, .iId = 2, .iVal = 5}, {.iType = 1, .iId = 1, .iVal = 20}},
			[&](bool isPaid) { answers.push_back(isPaid); });
		ShopFactory::AddResource({{.iType = 1, .iId = 2, .iVal = 1}}, {});
		player.Pass(0.1f);
		EXPECT_TRUE(answers.empty());
		if (entry.isHeardByServer)
			server->CutConnections();
		else
			server->Start();
		server->ReleaseAnswers();
		if (entry.isLeftThroughLogo)
			LoginManager::GetInstance().ReturnToLogo();
		player.Pass(10);
		const bool isBought = !entry.isLeftThroughLogo;
		EXPECT_TRUE(IsOnBoard());
		EXPECT_THAT(answers, ElementsAre(isBought));
		EXPECT_EQ(counters.Get(eP_Diamond), diamonds + 1 - 5 * isBought);
		EXPECT_EQ(counters.Get(eP_Gold), gold - 20 * isBought);
	}
}

// What the game does by itself when the server is not there for it, and when the player sees what. Many timers run at
// once: heartbeats every 3 seconds, 15 of silence until the first attempt to connect, then one every 5, but soon after
// a refusal, 20 for a sign-in, 60 until the notice, 180 in the background.
TEST_F(RoadTest, EveryTroubleIsToldInTimeAndPassesByItself)
{
	struct Moment {
		double second;
		const char *seen;
	};
	struct Trouble {
		const char *name;
		std::function<void()> begin;
		float seconds;
		std::function<void()> end;
		std::vector<Moment> moments; // what changes before the player's eyes
		int attempts;                // about how often the game tries to connect
	};
	const char *lost = "The connection was lost.", *noNetwork = "There is no network. Please check your connection.";
	const auto nothing = [] {};
	const auto stop = [&] { server->Stop(); };
	const auto start = [&] { server->Start(); };
	const auto hold = [&](int command) { return [&, command] { server->HoldAnswers(command); }; };
	const auto release = [&] { server->ReleaseAnswers(); };
	const auto cutAnd = [&](auto other) {
		return [&, other] {
			other();
			server->CutConnections();
		};
	};
	const auto pause = [](double seconds) {
		return [seconds] {
			World::SetPaused(true);
			DateTime::PassSleep(seconds);
			World::SetPaused(false);
		};
	};
	const auto startWithout = [&] {
		server->Stop();
		Start();
	};
	const Trouble troubles[] = {
		{"slow answers", hold(GSProto::CMD_PING), 12, release, {}, 0},
		{"silence", hold(GSProto::CMD_PING), 20, release, {}, 1},
		{"gone for a moment", cutAnd(nothing), 1, nothing, {}, 1},
		{"gone for ten seconds", stop, 10, start, {{0, "wheel"}, {10, "board"}}, 11},
		{"gone for two minutes", stop, 120, start, {{0, "wheel"}, {60, lost}, {120, "board"}}, 120},
		{"silence after a loss", cutAnd(hold(GSProto::CMD_GET_RSLIST)), 70, release,
			{{0, "wheel"}, {60, lost}, {70, "board"}}, 5},
		{"refused after a loss", cutAnd([&] { server->RefuseNext(GSProto::CMD_RS_AUTH); }), 1, nothing,
			{{0, "logo"}, {2, "board"}}, 2},
		{"no network", cutAnd([] { ThisDevice().SetServer("255.255.255.255"); }), 18,
			[] { ThisDevice().SetServer("127.0.0.1"); }, {{0, noNetwork}, {18, "board"}}, 1},
		{"ten seconds in the background", pause(10), 1, nothing, {}, 0},
		{"nearly three minutes there", pause(170), 1, nothing, {}, 0},
		{"the clock on the wall is set forward there",
			[] {
				World::SetPaused(true);
				DateTime::SetClock(DateTime::UtcNow().PlusSeconds(400));
				World::SetPaused(false);
			},
			1, nothing, {}, 0},
		{"four minutes, to sign in elsewhere",
			[&] {
				isCallSDKing = true;
				const std::int64_t before = ServerClock::GetServerTimeMs();
				pause(240)();
				EXPECT_NEAR(ServerClock::GetServerTimeMs() - before, 240'000, 100) << "all that takes time went on";
			},
			1, [] { isCallSDKing = false; }, {}, 0},
		{"four minutes there", pause(240), 1, nothing, {{0, "logo"}, {2, "board"}}, 1},
		{"nobody there at the start", startWithout, 30, start, {{0, "logo"}, {22, "form"}, {30, "board"}}, 29},
	};
	TimeUntil(IsOnBoard);
	for (const Trouble &trouble : troubles) {
		SCOPED_TRACE(trouble.name);
		player.Pass(5);
		const int attempts = Count("strServerIP");
		std::string seen = "board";
		auto next = trouble.moments.begin();
		trouble.begin();
		for (float second = 0; second < trouble.seconds + 6; second += 0.5f) {
			if (second == trouble.seconds)
				trouble.end();
			const std::string before = Seen();
			player.Pass(0.5f);
			if (Seen() == seen || Seen() != before)
				continue; // only what stays on the screen counts
			seen = before;
			ASSERT_TRUE(next != trouble.moments.end()) << seen << " after " << second;
			EXPECT_EQ(seen, next->seen) << "after " << second;
			EXPECT_NEAR(second, next->second, 1) << seen;
			next++;
		}
		EXPECT_TRUE(next == trouble.moments.end());
		EXPECT_NEAR(Count("strServerIP") - attempts, trouble.attempts, trouble.attempts / 10);
	}
}

TEST_F(RoadTest, ThePlayerCanDoSomethingWhenTheSignInDoesNotGetThrough)
{
	const int deadPort = 1;
	struct Obstacle {
		const char *name;
		std::function<void()> put, take;
		double seconds = 22;  // until the form comes
		bool isSilent = true; // whether the server is silent, and the player is told that the game keeps trying
	};
	const Obstacle obstacles[] = {
		{"the account is refused", [&] { server->RefuseNext(GSProto::CMD_RS_AUTH); }, [] {}, 2, false},
		{"the server says nothing", [&] { server->HoldAnswers(GSProto::CMD_GET_RSLIST); },
			[&] { server->ReleaseAnswers(); }},
		{"nobody is at home", [&] { server->Stop(); }, [&] { server->Start(); }},
		{"the fastest zone is dead", [&] { document.text = Document({deadPort, server->Port()}); }, [] {}},
	};
	for (const Obstacle &obstacle : obstacles) {
		SCOPED_TRACE(obstacle.name);
		obstacle.put();
		Start();
		double waited = TimeUntil([this] { return IsFormOpen() || player.Sees("UILogoRoot/Download/Net"); });
		if (obstacle.isSilent) {
			player.Pass(7);
			waited += 7;
			EXPECT_TRUE(player.Sees("UILogoRoot/Download/Content")) << "he need not wait for the form to know";
			player.SavePicture(testing::TempDir() + "/silent_sign_in.png");
		}
		waited += TimeUntil([this] { return IsFormOpen(); });
		EXPECT_NEAR(waited, obstacle.seconds, 1);
		player.Pass(7); // the game may get through by itself; if not, nothing covers the form
		EXPECT_EQ(player.Sees("UILogoRoot/Download/Content"), IsFormOpen() && obstacle.isSilent);
		obstacle.take();
		if (IsFormOpen())
			player.Click("UILogoRoot/Download/LoginForm/Guest");
		EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	}
}

TEST_F(RoadTest, ThePlayerMayChooseAnotherZone)
{
	TroubledServer other({.dataFolder = BuildFolder() + "/data"});
	document.text = Document({other.Port(), server->Port()});
	SetPingScript([&](const std::string &, int port) { return std::optional(port == other.Port() ? 70 : 0); });
	server->RefuseNext(GSProto::CMD_RS_AUTH);
	TimeUntil([this] { return IsFormOpen(); });
	const std::string form = "UILogoRoot/Download/LoginForm";
	EXPECT_EQ(player.Read(form + "/Zone/Delay"), "<1ms");
	player.Click(form + "/Zone");
	EXPECT_TRUE(player.Sees(form + "/DropList/Zone0/Fast"));
	EXPECT_FALSE(player.Sees(form + "/DropList/Zone2"));
	player.Click(form + "/DropList/Zone1");
	EXPECT_EQ(player.Read(form + "/Zone/Delay"), "70ms");
	EXPECT_EQ(player.Find(form + "/Zone/Status").Get<Sprite>()->SpriteName(), "ic_s_speed2");
	server.StayInStepWith(other);
	player.Click(form + "/Guest");
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	EXPECT_EQ(Count("strServerIP|127.0.0.1|iPort|" + std::to_string(other.Port())), 1);
}

TEST_F(RoadTest, TheSignOfTheConnectionFollowsThePings)
{
	TimeUntil(IsOnBoard);
	const Ref<Object> status = MakeScene(R"(
object Status
	QVZoneStatus
		mWifi = .
		mZoneName = Zone
	QVWifi
		mNetStatus = Sign
		mWifiValue = Value
	object Sign
		Sprite
	object Value
		Label
	object Zone
		Label
)");
	status->Get<QVZoneStatus>()->Setdisplay();
	for (const auto &[ping, sign] : {std::pair(80, "wifi_4"), {81, "wifi_3"}, {300, "wifi_2"}, {301, "wifi_1"}}) {
		GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_USER_PING, EventArgs_UserPingInfo{ping});
		EXPECT_EQ(player.Find("Status/Sign").Get<Sprite>()->SpriteName(), sign);
		EXPECT_EQ(player.Read("Status/Value"), std::to_string(ping) + "ms");
	}
	EXPECT_EQ(player.Read("Status/Zone"), "Home");
}

// Signs in as the same player, from another program.
class OtherDevice {
public:
	OtherDevice(int port, const std::string &account) : mLink(port)
	{
		GSProto::CSMessage message{.iCmd = GSProto::CMD_RS_AUTH};
		message.reqAuth.Make().accountInfo = GSProto::GameAccount{.strUUID = account};
		std::string frame = "  " + Encode(message);
		CloseFrame(frame);
		mLink.Send(frame);
		mLink.Receive(1);
	}

private:
	Peer mLink;
};

TEST_F(RoadTest, AnotherDeviceThrowsThePlayerOutForGood)
{
	TimeUntil(IsOnBoard);
	const int attempts = Count("strServerIP");
	const OtherDevice other(server->Port(), Account());
	player.Pass(1);
	EXPECT_EQ(BoxText(), "Your garden was opened in another window or on another device.");
	player.Pass(30);
	EXPECT_EQ(Count("strServerIP"), attempts) << "both devices would throw each other out again and again";
	player.Click("MessageBox/Root/Frame/Middle");
	EXPECT_TRUE(World::HasQuit());
}

// Otherwise each game would begin a garden of its own, and only one of the two would be there the next time.
TEST_F(RoadTest, TwoGamesThatAreStartedAtOnceHaveOneGarden)
{
	TimeUntil(IsOnBoard);
	const std::string account = Account(), folder = file + ".notes", notes = folder + "/preferences.json";
	World::End();
	std::filesystem::create_directory(folder);
	Preferences::Open(notes);
	Start();
	const int other = open(folder.c_str(), O_RDONLY | O_DIRECTORY);
	ASSERT_EQ(flock(other, LOCK_EX), 0);
	player.Pass(8);
	EXPECT_EQ(Account(), "");
	std::ofstream(notes) << R"({"UserUUID": ")" << account << R"("})";
	close(other);
	TimeUntil(IsOnBoard);
	EXPECT_EQ(Account(), account);
	World::End();
	Preferences::Close();
	std::filesystem::remove_all(folder);
}

TEST_F(RoadTest, WhoDoesNotGetInKeepsNoOtherGameWaiting)
{
	const std::string folder = file + ".notes";
	World::End();
	std::filesystem::create_directory(folder);
	Preferences::Open(folder + "/preferences.json");
	const int other = open(folder.c_str(), O_RDONLY | O_DIRECTORY);
	const auto mayBegin = [other] { return flock(other, LOCK_EX | LOCK_NB) == 0 && flock(other, LOCK_UN) == 0; };
	for (const bool isTooOld : {false, true}) {
		SCOPED_TRACE(isTooOld);
		server->HoldAnswers(GSProto::CMD_RS_AUTH);
		Start();
		EXPECT_TRUE(player.PassUntil([&] { return !mayBegin(); }));
		player.Pass(0.5f);
		GSProto::SCMessage refusal{.iCmd = isTooOld ? GSProto::CMD_VERSION_MUSTUPDATE : GSProto::CMD_ERROR_MSG};
		if (!isTooOld)
			refusal.scErrorMsg.Make();
		server->Push(refusal);
		player.Pass(1);
		EXPECT_TRUE(mayBegin());
		World::End();
		server->ReleaseAnswers();
	}
	close(other);
	Preferences::Close();
	std::filesystem::remove_all(folder);
}

// Somebody who starts the game twice, because nothing seems to happen, can play in one of both windows.
TEST_F(RoadTest, WhoIsThrownOutBeforeTheBoardStandsHearsItAtOnceAndStaysOut)
{
	TimeUntil(IsOnBoard);
	for (int step : {GSProto::CMD_QUERY_ASSETS, GSProto::CMD_QUERY_PLAYER_DIY_MAP}) {
		SCOPED_TRACE(step);
		Start();
		server->HoldAnswers(step);
		player.Pass(2.5f);
		const int attempts = Count("strServerIP");
		const OtherDevice other(server->Port(), Account());
		player.Pass(2);
		EXPECT_EQ(BoxText(), "Your garden was opened in another window or on another device.");
		player.Pass(60);
		EXPECT_EQ(Count("strServerIP"), attempts);
		EXPECT_FALSE(IsFormOpen());
		EXPECT_FALSE(player.Sees("UILogoRoot/Download/Content"));
		player.Click("MessageBox/Root/Frame/Middle");
		EXPECT_TRUE(World::HasQuit());
		server->ReleaseAnswers();
	}
}

TEST_F(RoadTest, AServerThatHasMovedIsFoundThroughTheDocument)
{
	TimeUntil(IsOnBoard);
	const std::string account = Account();
	LoginManager::GetInstance().ConfirmExitGame(); // whatever is open, the notice can be read and answered
	server->Stop();
	EXPECT_THAT(TimeUntil([] { return BoxText() == "The connection was lost."; }), AllOf(Gt(59), Lt(65)));
	TroubledServer moved({.dataFolder = BuildFolder() + "/data", .file = file});
	document.text = Document({moved.Port()});
	player.Click("MessageBox/Root/Frame/Middle");
	server.StayInStepWith(moved);
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	EXPECT_EQ(Account(), account);
}

TEST_F(RoadTest, TheStartDocumentMayKeepThePlayerOut)
{
	struct Case {
		std::string document;
		const char *box;
	};
	const Case cases[] = {
		{Document({1}, R"("maintenance": "1", )"), "The garden is being tended. Please come back in a while."},
		{Document({}), "The garden is being tended. Please come back in a while."},
		{Document({1}, R"("min_version": "99.0.0.0", )"), "This version is too old to play. Please update the game."},
	};
	for (const Case &entry : cases) {
		document.text = entry.document;
		Start();
		player.Pass(3);
		EXPECT_EQ(BoxText(), entry.box);
		EXPECT_NE(player.Read("MessageBox/Root/Frame/Middle"), "Cancel") << "there is nothing else to do";
		EXPECT_EQ(Count("DoRealLogin"), 0);
	}
}

TEST_F(RoadTest, ASignInThatIsLeftOnItsWayLeadsNowhere)
{
	const std::string open = document.text, closed = Document({server->Port()}, R"("maintenance": "1", )");
	for (float way : {0.f, 0.3f}) { // left before the connection stands, and before the answer
		SCOPED_TRACE(way);
		document.text = open;
		Start();
		TimeUntil(IsOnBoard);
		document.text = closed;
		server->HoldAnswers(GSProto::CMD_RS_AUTH);
		LoginManager::GetInstance().ReConnect();
		player.Pass(way);
		LoginManager::GetInstance().ReturnToLogo();
		player.Pass(0.1f);
		server->ReleaseAnswers();
		player.Pass(30);
		EXPECT_EQ(Seen(), "The garden is being tended. Please come back in a while.");
	}
}

// The game tells the player after a while, and goes on by itself when the document comes.
TEST_F(RoadTest, AMissingStartDocumentIsWaitedFor)
{
	struct Case {
		const char *name;
		WebAnswer answer;
	};
	const std::string whole = document.text;
	for (const Case &entry : {Case{"silence", {}}, Case{"no server", {.error = "refused"}},
			 Case{"no document", {.text = "<html>"}}, Case{"a list", {.text = "[]"}}}) {
		SCOPED_TRACE(entry.name);
		document = entry.answer;
		Start();
		EXPECT_THAT(
			TimeUntil([] { return BoxText().starts_with("The game server is not answering."); }), AllOf(Gt(7), Lt(9)));
		player.Pass(20);
		document = {.text = whole};
		EXPECT_THAT(TimeUntil(IsOnBoard), Lt(9));
		EXPECT_EQ(BoxText(), "");
	}
}

TEST_F(RoadTest, AnOldVersionIsToldSoByTheServer)
{
	TimeUntil(IsOnBoard);
	player.Pass(0.5f);
	server->Push({.iCmd = GSProto::CMD_VERSION_MUSTUPDATE});
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("NewVersion/Root/Frame/Content"), "A new version is out. Please update to keep playing.");
}

TEST_F(RoadTest, WhoeverHasToUpdateIsNotToldToWait)
{
	server->HoldAnswers(GSProto::CMD_RS_AUTH);
	player.Pass(3);
	server->CutConnections(); // the server has just been updated, too
	player.Pass(3);
	server->Push({.iCmd = GSProto::CMD_VERSION_MUSTUPDATE});
	player.Pass(70);
	EXPECT_TRUE(player.Sees("NewVersion"));
	EXPECT_EQ(BoxText(), "") << "the line is not what keeps him from playing";
	EXPECT_FALSE(player.Sees("UILogoRoot/Download/Content")) << "the server has answered";
	EXPECT_FALSE(IsFormOpen());
}

TEST_F(RoadTest, TheRouterServerMayNameAnotherGameServer)
{
	TroubledServer other({.dataFolder = BuildFolder() + "/data"});
	const std::string here = "127.0.0.1";
	for (const auto &[address, port] : {std::pair(here, server->Port()), {here + ":0", server->Port()},
			 {here + ":70000", server->Port()}, {here + ":" + std::to_string(other.Port()), other.Port()}}) {
		SCOPED_TRACE(address);
		Start();
		server->HoldAnswers(GSProto::CMD_GET_RSLIST);
		player.Pass(2);
		GSProto::SCMessage list{.iCmd = GSProto::CMD_GET_RSLIST};
		list.scRsList = GSProto::CMD_GET_RSLIST_SC{.szIpList = {address, "", ":7", address}};
		server->Push(list);
		if (port == other.Port()) {
			server.StayInStepWith(other);
			TimeUntil([] { return BoxText().starts_with("This server does not know your garden."); });
			player.Click("MessageBox/Root/Frame/Right");
		}
		EXPECT_THAT(TimeUntil(IsOnBoard), Lt(3));
		EXPECT_EQ(Count("strServerIP|127.0.0.1|iPort|" + std::to_string(other.Port())), port == other.Port());
	}
}

TEST_F(RoadTest, TheGameRestsOnlyWhileThePlayerLooksElsewhere)
{
	player.Pass(0.5f);
	World::SetFocus(false);
	player.Pass(10);
	EXPECT_EQ(Count("check_net"), 0);
	World::SetFocus(true);
	EXPECT_THAT(TimeUntil([this] { return Count("DoRealLogin") > 0; }), Lt(2));
	World::SetFocus(false);
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5)) << "the server has answered meanwhile";
	EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(RoadTest, DamagedFilesAreReadAgainWhenThePlayerWants)
{
	namespace fs = std::filesystem;
	const fs::path folder = fs::path(testing::TempDir()) / ("damaged" + std::to_string(getpid())),
				   whole = BuildFolder() + "/data";
	fs::create_directories(folder);
	fs::create_symlink(whole / "Resources", folder / "Resources");
	SetShippedFolder(folder);
	Start();
	player.Pass(2);
	EXPECT_EQ(BoxText(),
		"Some of the game's files cannot be read. If trying again does not help, please install the game again.");
	// With one wrong byte in the file of the screens, the board would come up without its counters.
	fs::create_directory(folder / "Android");
	for (const auto &file : fs::directory_iterator(whole / "Android"))
		fs::create_symlink(file.path(), folder / "Android" / file.path().filename());
	std::string screens = ReadFile(whole / "Android/ui").value();
	screens[screens.size() / 2] ^= 1;
	fs::remove(folder / "Android/ui");
	ASSERT_TRUE(WriteFile(folder / "Android/ui", screens));
	player.Click("MessageBox/Root/Frame/Right");
	player.Pass(2);
	EXPECT_THAT(BoxText(), HasSubstr("cannot be read"));
	fs::remove_all(folder / "Android");
	fs::create_symlink(whole / "Android", folder / "Android");
	player.Click("MessageBox/Root/Frame/Right");
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	fs::remove_all(folder);
}

// The channel has a sign-in of its own.
TEST_F(RoadTest, OnlyWhoTheChannelLetsInSignsIn)
{
	auto &host = Script<ScriptedChannelHost, ChannelHost>();
	host.answers = {{"e_init", ""}, {"e_config", ""}, {"e_channel", "bees"}, {"e_login", ""}, {"e_logindone", ""}};
	BuildSystemConfig::BUILD_TARGET = BuildSystemConfig::TARGET_custom;
	player.PassUntil([&] { return !host.calls.empty() && host.calls.back().starts_with("e_login"); });
	host.Send("NativeBridgeManager", "OnSimpleRecvMsg", "Login#0");
	player.Pass(0.1f);
	EXPECT_TRUE(IsFormOpen());
	EXPECT_EQ(Count("CMD_RS_AUTH"), 0);
	host.Send("NativeBridgeManager", "OnSimpleRecvMsg", "Login#1#bees#7#secret#");
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	EXPECT_EQ(Preferences::GetText(LocalConstKey::SSOUserID), "7");
	std::string token;
	ProtectedStore::Get(LocalConstKey::SSOToken, [&](const auto &secret) { token = secret.value_or(""); });
	player.Pass(0.1f);
	EXPECT_EQ(token, "secret");
	EXPECT_FALSE(Preferences::Has(LocalConstKey::SSOToken));
	EXPECT_THAT(log, Not(Contains(HasSubstr("secret"))));
	SetService<ChannelHost>(nullptr);
}

TEST_F(RoadTest, WhatIsNotAsItShouldBeCostsNothingElse)
{
	Preferences::SetText(LocalConstKey::ZoneId, "home");
	Preferences::SetInt(LocalConstKey::GuestUUID, 7);
	Preferences::SetText("LanguageType", "Klingon");
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	for (int command = GSProto::CMD_FAST_JOINGAME; command < 12'100; command++)
		if (command != GSProto::CM_QUERY_ACCOUNT_PROFILE) // there is no playing without a profile
			server->Push({.iCmd = command});              // a message without a body
	const CallbacksMayFail mayFail;
	player.Pass(20);
	EXPECT_TRUE(board);
	EXPECT_EQ(Seen(), "board");
}

TEST_F(RoadTest, AStartThatStumblesBeginsAgain)
{
	player.PassUntil([this] { return Count("JsonText") > 0; });
	DestroyNow(FindObject("UILogoRoot/Download/Slider"));
	EXPECT_THAT(TimeUntil(IsOnBoard), Lt(7));
}
