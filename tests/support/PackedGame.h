#pragma once

#include "core/AssetBundleMgr.h"
#include "core/GameData.h"
#include "engine/Files.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "support/BuildFolder.h"
#include "support/Player.h"

#include <gtest/gtest.h>

// The game with its real data, all bundles open, and one of its scenes loaded. Preferences are kept in memory.
class PackedGame : public testing::Test {
protected:
	explicit PackedGame(std::string_view scene, const std::string &data = BuildFolder() + "/data")
	{
		SetShippedFolder(data);
		ConnectGameData();
		bool isOpen = false;
		AssetBundleMgr::InitlizeAssetBundle(
			AssetBundleInitFinish([&](bool isWhole, const std::string &) { isOpen = isWhole; }),
			AssetBundleProgress([](const DownLoadProgress &) {}));
		EXPECT_TRUE(player.PassUntil([&] { return isOpen; }));
		LoadScene(scene);
		player.Pass(0.1f);
	}
	~PackedGame() override
	{
		World::End();
		Preferences::Close();
		SetShippedFolder("");
	}

	Player player;
};
