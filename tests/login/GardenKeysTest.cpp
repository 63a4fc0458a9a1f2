#include "login/GardenKeys.h"

#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/ProtectedStore.h"

#include <gtest/gtest.h>

class GardenKeys : public testing::Test {
protected:
	~GardenKeys() override
	{
		Preferences::Close();
		ProtectedStore::Close();
	}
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
	Preferences::SetText(LocalConstKey::SSOUserID, "me");
	ProtectedStore::Set(LocalConstKey::SSOToken, "secret");
	gardenKeys::ChooseServer(other);
	EXPECT_EQ(User(), "") << "the other server must not hear of it";
	EXPECT_EQ(ProtectedStore::Get(LocalConstKey::SSOToken), "");
	SignIn("elsewhere");
	gardenKeys::ChooseServer(home);
	EXPECT_EQ(User(), "at home");
	EXPECT_EQ(ProtectedStore::Get(LocalConstKey::SSOToken), "secret");
	gardenKeys::ChooseServer("https://garden.example/another/document");
	EXPECT_EQ(User(), "elsewhere");
}

TEST_F(GardenKeys, AFormerGardenIsNeverForgotten)
{
	SignIn("old");
	gardenKeys::KeepFormer("old");
	SignIn("new");
	EXPECT_EQ(gardenKeys::Former(), "old");
	gardenKeys::OpenFormer();
	EXPECT_EQ(User(), "old");
	EXPECT_EQ(gardenKeys::Former(), "") << "the player has chosen";
	EXPECT_EQ(Preferences::GetText("OtherUUIDs"), "new");
}
