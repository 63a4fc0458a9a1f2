#pragma once

#include "core/BuildSystemConfig.h"
#include "core/GameData.h"
#include "engine/Files.h"
#include "engine/Notebook.h"
#include "engine/Ping.h"
#include "engine/Preferences.h"
#include "engine/Web.h"
#include "engine/World.h"
#include "support/BuildFolder.h"
#include "support/HomeServer.h"
#include "support/Player.h"

#include <gtest/gtest.h>

#include <string>

// The whole game with its home server beside it, from the logo on: LoadScene("UILogo") begins.
class ServedGame : public testing::Test {
protected:
	explicit ServedGame(int level = 1) : server(":memory:", level)
	{
		SetShippedFolder(BuildFolder() + "/data");
		ConnectGameData();
		SetWebScript([this](const WebQuery &) {
			return std::optional(WebAnswer{.text = R"({"version": ")" + BuildSystemConfig::BUILD_VERSION +
												   R"(", "min_version": "1.0.0.0",
				"news_url": "http://127.0.0.1/news", "ip_data": [
				{"ip": "127.0.0.1", "port": ")" + std::to_string(server->Port()) +
												   R"(", "arraignment": "0", "zoneId": "1", "locId": "20001"}]})"});
		});
		SetPingScript([](const std::string &, int) { return std::optional(10); });
	}
	~ServedGame() override
	{
		World::End();
		Preferences::Close();
		Notebook::Close();
		SetWebScript({});
		SetPingScript({});
		SetShippedFolder("");
	}

	// Saves a picture of the screen in the folder for the tests' own files, for developers to look at.
	void Save(const std::string &name)
	{
		player.Pass(0.5f);
		player.SavePicture(testing::TempDir() + "/" + name + ".png");
	}

	Player player;
	HomeServer server;
};
