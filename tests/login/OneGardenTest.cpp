#include "core/GlobalEventManager.h"
#include "engine/MainQueue.h"
#include "engine/ProtectedStore.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "platform/HomeSignIn.h"
#include "support/DesktopRing.h"
#include "support/RoadTest.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "windows/UIRootCacheManager.h"

using testing::HasSubstr;
using testing::Lt;
using testing::StartsWith;

// Whatever happens to folders, key rings and servers, a player comes to his own garden, or is asked.
class OneGarden : public RoadTest {
protected:
	OneGarden()
	{
		SetService<GamesService>(std::make_unique<HomeGamesService>());
		ProtectedStore::Open(ring);
		server.atFrameEnd = [] { WaitForAnswers(); }; // the key ring answers from another thread
		OpenFile("first");
		OpenFolder("a");
	}
	~OneGarden() override
	{
		World::End();
		ProtectedStore::Close();
		SetService<GamesService>(nullptr);
		Preferences::Close();
		server.StayInStepWith(*server.operator->());
		std::filesystem::remove_all(desktop);
	}

	// Starts the home server with another file of gardens.
	void OpenFile(const std::string &name)
	{
		World::End();
		home.reset();
		home = std::make_unique<TroubledServer>(GameServer::Settings{
			.dataFolder = BuildFolder() + "/data", .file = desktop / (name + ".sqlite"), .level = 5});
		server.StayInStepWith(*home);
		document.text = Document({home->Port()});
	}
	// Restarts the game with the preferences of another folder.
	void OpenFolder(const std::string &name)
	{
		World::End();
		Preferences::Close();
		Preferences::Open(desktop / (name + ".json"));
		Start();
	}
	void Play(const std::string &folder)
	{
		OpenFolder(folder);
		EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5)) << Seen();
		player.Pass(1);
	}
	void Link()
	{
		player.Pass(0.5f);
		for (int guide = 0; guide < enGuide_GuideMax; guide++) // no tutorial may cover the buttons
			GuideManager::GetInstance().ReMoveGuideClient(guide, false);
		GuidePanelSgl::Hidden();
		UIRootCacheManager::DoClear(); // a present has come with the player
		player.Pass(0.1f);
		player.Click("UILoginRoot/Panel/Container/TopRight/SpriteSetting");
		player.Pass(0.5f);
		player.Click("FenroSetUp/Root/SpriteContent/Doors/Accounts");
		player.Click("FenroSetUp/Login/Root/Frame/Games");
		player.Pass(0.5f);
	}
	static bool IsLinked() { return !Preferences::GetText(LocalConstKey::SSOUserID).empty(); }
	void Answer(const char *button)
	{
		player.Pass(0.5f);
		player.Click(std::string("MessageBox/Root/Frame/") + button);
		player.Pass(0.1f);
	}

	const std::filesystem::path desktop = [] {
		const std::filesystem::path path = testing::TempDir() + "/desktop" + std::to_string(getpid());
		std::filesystem::create_directories(path);
		return path;
	}();
	const std::shared_ptr<DesktopRing> ring = std::make_shared<DesktopRing>();
	std::unique_ptr<TroubledServer> home;
};

TEST_F(OneGarden, EveryFolderOfADesktopOpensTheLinkedOne)
{
	Play("a");
	Link();
	ASSERT_TRUE(IsLinked());
	EXPECT_EQ(gardenKeys::signedIn->user, Preferences::GetText(LocalConstKey::SSOUserID)) << "from now on";
	const std::string linked = Account();
	Play("b");
	const std::string guest = Account();
	EXPECT_NE(guest, linked);
	Play("a");
	EXPECT_EQ(Account(), linked);
	Play("c");
	Link();
	player.Click("FenroSetUp/Save/Root/Frame/Restore");
	EXPECT_TRUE(player.PassUntil([&] { return Account() == linked && IsOnBoard(); }));
	EXPECT_THAT(BoxText(), HasSubstr("go back")) << "he may have wanted a look only";
	Answer("Left");
	for (const auto &[folder, account] : {std::pair("b", guest), {"a", linked}, {"c", linked}}) {
		Play(folder);
		EXPECT_EQ(Account(), account);
		EXPECT_EQ(BoxText(), "");
	}
}

TEST_F(OneGarden, WhoLooksIntoTheLinkedOneCanGoBackEachTime)
{
	Play("a");
	Link();
	const std::string linked = Account();
	Play("b");
	const std::string own = Account();
	for (int look = 1; look <= 2; look++) {
		SCOPED_TRACE(look);
		Link();
		player.Click("FenroSetUp/Save/Root/Frame/Restore");
		EXPECT_TRUE(player.PassUntil([&] { return Account() == linked && IsOnBoard(); }));
		EXPECT_THAT(BoxText(), HasSubstr("go back"));
		Answer("Right");
		EXPECT_TRUE(player.PassUntil([&] { return Account() == own && IsOnBoard(); }));
	}
}

TEST_F(OneGarden, ALockedKeyRingIsAwaited)
{
	Play("a");
	Link();
	const std::string linked = Account(), strip = "UILogoRoot/Download/Content";
	for (const bool isUnlocked : {true, false}) {
		SCOPED_TRACE(isUnlocked);
		ring->Lock(true);
		OpenFolder("a");
		EXPECT_THAT(TimeUntil([this] { return IsFormOpen(); }), Lt(5));
		player.Pass(40);
		EXPECT_THAT(player.Read(strip), HasSubstr("key ring"));
		EXPECT_EQ(Count("DoRealLogin"), isUnlocked ? 1 : 2) << "nothing leaves without what proves it";
		player.SavePicture(testing::TempDir() + "/locked_key_ring.png");
		if (isUnlocked)
			ring->Lock(false);
		else
			player.Click("UILogoRoot/Download/LoginForm/Guest");
		EXPECT_THAT(TimeUntil(IsOnBoard), Lt(6));
		EXPECT_EQ(Account(), linked);
		EXPECT_TRUE(IsLinked());
	}
	ring->Lock(false);
	ring->Empty();
	Play("a");
	EXPECT_EQ(Account(), linked);
	EXPECT_FALSE(IsLinked()) << "he can link it again";
	EXPECT_THAT(BoxText(), StartsWith("Your desktop's key ring has forgotten"));
	Answer("Middle");
	Link();
	EXPECT_TRUE(IsLinked());
	EXPECT_EQ(Account(), linked);
}

TEST_F(OneGarden, AServersFileMayGoAndComeBack)
{
	for (const bool isLinked : {false, true}) {
		SCOPED_TRACE(isLinked);
		const std::string folder = isLinked ? "b" : "a";
		OpenFile("first");
		Play(folder);
		if (isLinked)
			Link();
		ASSERT_EQ(IsLinked(), isLinked);
		const std::string first = Account();
		OpenFile("second" + folder);
		OpenFolder(folder);
		EXPECT_THAT(TimeUntil([] { return BoxText().starts_with("This server does not know your garden."); }), Lt(5));
		player.Pass(isLinked ? 1 : 70);
		EXPECT_EQ(Seen().substr(0, 38), "This server does not know your garden.");
		EXPECT_FALSE(IsFormOpen() || player.Sees("UILogoRoot/Download/Content")) << "nothing else speaks";
		EXPECT_EQ(Account(), first);
		Answer("Right");
		EXPECT_THAT(TimeUntil(IsOnBoard), Lt(5));
		const std::string second = Account();
		EXPECT_NE(second, first);
		for (const auto &[file, account] : {std::pair(std::string("first"), first), {"second" + folder, second}}) {
			OpenFile(file);
			OpenFolder(folder);
			EXPECT_THAT(
				TimeUntil([] { return BoxText().find("one that you had before") != std::string::npos; }), Lt(5));
			player.Pass(0.5f);
			player.SavePicture(testing::TempDir() + "/only_former.png");
			Answer("Right");
			EXPECT_THAT(TimeUntil(IsOnBoard), Lt(8));
			player.Pass(2);
			EXPECT_EQ(Account(), account);
			EXPECT_EQ(BoxText(), "");
			Play(folder);
			EXPECT_EQ(Account(), account);
			EXPECT_EQ(IsLinked(), isLinked);
		}
	}
}
