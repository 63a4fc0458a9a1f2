#include "login/GardenKeys.h"

#include "core/LocalConstKey.h"
#include "engine/Preferences.h"

#include <gmock/gmock.h>

#include <cstdlib>

using testing::ElementsAre;

class GardenKeys : public testing::Test {
protected:
	~GardenKeys() override { Preferences::Close(); }
	static std::string User() { return Preferences::GetText(LocalConstKey::UserUUID); }
	static void SignIn(const std::string &account)
	{
		Preferences::SetText(LocalConstKey::UserUUID, account);
		Preferences::SetText(LocalConstKey::GuestUUID, account);
	}
};

TEST_F(GardenKeys, EachServerHasItsOwn)
{
	const char *home = "http://127.0.0.1:22380/start/1.json", *other = "https://garden.example/fenro/1.json";
	gardenKeys::ChooseServer(home);
	SignIn("at home");
	gardenKeys::Link("google", "me", "secret");
	gardenKeys::ChooseServer(other);
	EXPECT_EQ(User(), "") << "the other server must not hear of it";
	EXPECT_EQ(Preferences::GetText(LocalConstKey::SSOUserID), "");
	SignIn("elsewhere");
	gardenKeys::ChooseServer(home);
	EXPECT_EQ(User(), "at home");
	EXPECT_EQ(Preferences::GetText(LocalConstKey::SSOUserID), "me");
	gardenKeys::ChooseServer("https://garden.example/another/document");
	EXPECT_EQ(User(), "elsewhere");
}

// The home server's usual port may be taken, also by the home server of somebody else.
TEST_F(GardenKeys, TheServerAtHomeIsTheSameWhereverItListens)
{
	gardenKeys::ChooseServer("http://127.0.0.1:22380/start/1.json");
	SignIn("at home");
	setenv("FENRO_HOME_SERVER", "http://127.0.0.1:40001", 1);
	gardenKeys::ChooseServer("http://127.0.0.1:40001/start/1.json");
	EXPECT_EQ(User(), "at home");
	gardenKeys::ChooseServer("http://127.0.0.1:22380/start/1.json");
	EXPECT_EQ(User(), "");
	gardenKeys::ChooseServer("http://127.0.0.1:40001/start/1.json");
	EXPECT_EQ(User(), "at home");
	unsetenv("FENRO_HOME_SERVER");
}

TEST_F(GardenKeys, AFormerGardenIsNeverForgotten)
{
	SignIn("old");
	gardenKeys::KeepFormer("old");
	SignIn("new");
	EXPECT_EQ(gardenKeys::Former(), "old");
	gardenKeys::Return("old", false);
	EXPECT_EQ(User(), "old");
	EXPECT_EQ(gardenKeys::Former(), "") << "the player has chosen";
	EXPECT_THAT(gardenKeys::Others(), ElementsAre("new"));
	gardenKeys::Return("new", true);
	EXPECT_EQ(gardenKeys::Former(), "old") << "it is offered when it is back";
	EXPECT_THAT(gardenKeys::Others(), ElementsAre("old"));
}

TEST_F(GardenKeys, AGuestWhoComesToAnotherGardenKeepsTheKeyOfTheFirst)
{
	gardenKeys::Keep("first", true);
	gardenKeys::Keep("second", true);
	EXPECT_EQ(User(), "second");
	EXPECT_THAT(gardenKeys::Others(), ElementsAre("first"));
}

TEST_F(GardenKeys, WhoIsLinkedPlaysOnThereAsAGuest)
{
	SignIn("guest");
	gardenKeys::GoOver("google", "me", "secret");
	EXPECT_EQ(User(), "") << "the sign-in tells which garden it is";
	EXPECT_EQ(gardenKeys::Former(), "guest") << "he can go back";
	gardenKeys::ChooseGuest();
	EXPECT_EQ(User(), "guest") << "better than a new one";
	gardenKeys::Keep("linked", false);
	gardenKeys::ChooseGuest();
	EXPECT_EQ(User(), "linked");
	gardenKeys::Keep("linked", true);
	EXPECT_EQ(Preferences::GetText(LocalConstKey::SSOUserID), "me");
	EXPECT_THAT(gardenKeys::Others(), ElementsAre("guest"));
}
