#include "config/LocManager.h"
#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "engine/MainQueue.h"
#include "platform/HomeSignIn.h"
#include "platform/PlayerElsewhere.h"
#include "screens/home/FenroSaveOnThisDeviceScript.h"
#include "screens/home/FenroSetUpScript.h"
#include "support/DesktopRing.h"
#include "support/HomeGame.h"
#include "support/ScreenTest.h"

#include <gmock/gmock.h>

static const std::string gear = "UILoginRoot/Panel/Container/TopRight/SpriteSetting";
static const std::string settings = "FenroSetUp/Root/SpriteContent/";
static const std::string accounts = "FenroSetUp/Login/Root/Frame/";

class Settings : public ScreenTest {
protected:
	Settings()
	{
		player.Click(gear);
		player.Pass(0.5f);
	}
};

TEST_F(Settings, WhatIsSwitchedHoldsAtOnceAndIsKept)
{
	EXPECT_EQ(player.Read(settings + "Sound"), "On");
	player.Click(settings + "Sound");
	player.Click(settings + "Music");
	EXPECT_EQ(player.Read(settings + "Sound"), "Off");
	EXPECT_EQ(Preferences::GetInt(LocalConstKey::SoundMute), 1);
	EXPECT_EQ(Preferences::GetInt(LocalConstKey::MusicMute), 1);
	player.Click(settings + "Sound");
	EXPECT_EQ(Preferences::GetInt(LocalConstKey::SoundMute), 0);

	player.Click(settings + "Language");
	player.Pass(0.5f);
	player.Click("LanguageSelect/Root/Frame/List/Container/Cell");
	player.Pass(0.2f);
	EXPECT_EQ(player.Read(settings + "Language"), player.Read("LanguageSelect/Root/Frame/List/Container/Cell"));
	player.Click("LanguageSelect/Root/Frame/Close");
	player.Pass(0.5f);
	player.Click("FenroSetUp/Root/Frame/Close");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("FenroSetUp"));
}

TEST_F(Settings, ADoubleClickSwitchesOnce)
{
	for (const char *state : {"Off", "On"}) {
		for (int i = 0; i < 2; i++) {
			player.Click(settings + "Sound");
			player.Pass(0.12f);
		}
		EXPECT_EQ(player.Read(settings + "Sound"), state);
		player.Pass(1);
	}
}

TEST_F(Settings, TheyAreTidyInEveryLanguage)
{
	Preferences::SetText(LocalConstKey::UserUUID, "0123456789abcdef0123456789abcdef");
	Preferences::SetText(LocalConstKey::SSOType, "fb");
	Preferences::SetText(LocalConstKey::SSOUserID, "10158000000000000");
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		const std::string name = "settings_" + language->mLanguage;
		LocManager::SetLanguage(language->mID);
		Save(name);
		EXPECT_EQ(player.Read(settings + "Id").substr(0, 12), "01234567...@") << "the rest is a secret";
		ExpectTidy(player.Find("FenroSetUp/Root/SpriteContent"), name);
		player.Click(settings + "Doors/Accounts");
		Save(name + "_accounts");
		ExpectTidy(player.Find("FenroSetUp/Login/Root/Frame"), name + "_accounts");
		player.Click(accounts + "Close");
	}
}

TEST_F(Settings, WhoIsGivenTheCopiedIdCannotSignInWithIt)
{
	Preferences::SetText(LocalConstKey::UserUUID, "0123456789abcdef0123456789abcdef");
	player.Click(settings + "Copy");
	EXPECT_EQ(ThisDevice().Clipboard(), "01234567");
}

TEST_F(Settings, ASignInThatThisMachineLacksSaysSo)
{
	player.Click(settings + "Doors/Accounts");
	for (const char *service : {"Games", "Social"}) {
		player.Click(accounts + service);
		player.Pass(0.2f);
		EXPECT_EQ(player.Read("SampleTips/Context"), "Not available here.");
		EXPECT_FALSE(isCallSDKing);
		player.Pass(4);
	}
	BuildSystemConfig::BUILD_TARGET = BuildSystemConfig::TARGET_ioscn;
	player.Click(accounts + "Social");
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("SampleTips")) << "there is no such network in this build";
	UIRootCacheManager::GoBack();
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("FenroSetUp/Login"));
	EXPECT_TRUE(player.Sees("FenroSetUp")) << "one after the other";
}

class BoundAccounts : public HomeGame {
protected:
	BoundAccounts()
	{
		seesWindows = true;
		ProtectedStore::Open(ring);
		SetService<GamesService>(std::make_unique<HomeGamesService>());
	}
	~BoundAccounts() override
	{
		SetService<GamesService>(nullptr);
		ProtectedStore::Close();
	}

	void SignIn()
	{
		player.Pass(0.5f);
		player.Click(gear);
		player.Pass(0.5f);
		player.Click(settings + "Doors/Accounts");
		player.Click(accounts + "Games");
		PassUntilAnswered();
	}
	void PassUntilAnswered()
	{
		for (int i = 0; i < 30; i++) {
			WaitForAnswers(); // the answers of the key ring
			player.Pass(0.02f);
		}
	}
	static std::string Account() { return Preferences::GetText(LocalConstKey::UserUUID); }

	const std::shared_ptr<DesktopRing> ring = std::make_shared<DesktopRing>();
};

TEST_F(BoundAccounts, BringTheGardenBack)
{
	ring->Lock(true);
	SignIn();
	EXPECT_EQ(player.Read(accounts + "Games"), "Link") << "refused";
	EXPECT_THAT(player.Read("SampleTips/Context"), testing::HasSubstr("Please unlock"));
	EXPECT_EQ(Preferences::GetText(LocalConstKey::SSOUserID), "");
	ring->Lock(false);
	player.Click(accounts + "Games");
	PassUntilAnswered();
	EXPECT_EQ(player.Read(accounts + "Games"), "Linked");
	EXPECT_NE(Preferences::GetText(LocalConstKey::SSOUserID), "");
	EXPECT_FALSE(isCallSDKing);
	const std::string first = Account();

	// A new guest on this device signs in to the same service.
	Kill();
	for (const char *note : {"SSOUserID", "SSOType", "GuestUUID", "UserUUID"})
		Preferences::SetText(note, "");
	Start();
	const std::string second = Account();
	EXPECT_NE(second, first);
	SignIn();
	EXPECT_EQ(player.Read("FenroSetUp/Save/Root/Frame/There/Level"), "1");
	player.SavePicture(testing::TempDir() + "/settings_two_gardens.png");
	player.Click("FenroSetUp/Save/Root/Frame/Keep");
	EXPECT_EQ(Account(), second);
	EXPECT_EQ(player.Find("FenroSetUp/Root/Frame/Title").Get<Widget>()->Alpha(), 0)
		<< "another page lies over it still";
	player.Click(accounts + "Games");
	PassUntilAnswered();
	player.Click("FenroSetUp/Save/Root/Frame/Restore");
	ASSERT_TRUE(player.PassUntil([&] { return Account() == first && TileMapEditorManager::instance; }));
}
