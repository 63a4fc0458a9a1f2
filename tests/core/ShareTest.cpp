#include "engine/services/Share.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Program.h"
#include "engine/World.h"
#include "engine/draw/Texture.h"
#include "platform/OrvaneShareManager.h"
#include "support/ScriptedServices.h"

#include <gtest/gtest.h>

#include <filesystem>

TEST(Sharing, SendsWhatIsOnTheScreen)
{
	// Looks at the picture while it is being sent.
	struct Friend : ShareSheet {
		std::string path;
		int width = 0;

		bool Open(const Parcel &parcel) override
		{
			path = parcel.picture;
			width = Texture::FromFile("picture", ReadFile(path).value_or("")).Width();
			return true;
		}
	};
	Friend &other = Script<Friend, ShareSheet>();
	SetSavedFolder(testing::TempDir() + "share");
	EXPECT_EQ(RunProgram({.isHeadless = true, .isFast = true, .frames = 2},
				  [] {
					  OrvaneShareManager::GetInstance().Screenshot();
					  return true;
				  }),
		0);
	EXPECT_EQ(other.width, 1136);
	EXPECT_FALSE(ThisDevice().SavePicture(other.path)) << "the window is gone";

	const std::string foreign = SavedFolder() + "/holiday.png";
	WriteFile(foreign, "picture");
	OrvaneShareManager::GetInstance().Clear_SavedScreenShots();
	EXPECT_FALSE(std::filesystem::exists(other.path));
	EXPECT_TRUE(std::filesystem::exists(foreign));
	World::End();
	SetSavedFolder("");
	SetService<ShareSheet>(nullptr);
}
