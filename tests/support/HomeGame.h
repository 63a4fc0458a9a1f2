#pragma once

#include "board/BoardCounters.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "board/rules/Board.h"
#include "core/GameData.h"
#include "engine/Camera.h"
#include "engine/Files.h"
#include "engine/Ping.h"
#include "engine/Preferences.h"
#include "engine/Web.h"
#include "net/QVNetworkManager.h"
#include "support/HomeServer.h"
#include "support/Player.h"

#include <gtest/gtest.h>

// The whole game with its home server, from the logo to the home board, and from there on as the test plays.
class HomeGame : public testing::Test {
protected:
	HomeGame()
	{
		SetShippedFolder(FENRO_BUILD_DIR "/data");
		ConnectGameData();
		SetWebScript([this](const WebQuery &) {
			return std::optional(WebAnswer{.text = R"({"version": "1.11.0.1000", "min_version": "1.0.0.0", "ip_data": [
				{"ip": "127.0.0.1", "port": ")" + std::to_string(server->Port()) +
												   R"(", "arraignment": "0", "zoneId": "1", "locId": "20001"}]})"});
		});
		SetPingScript([](const std::string &, int) { return std::optional(10); });
		Start();
	}
	~HomeGame() override
	{
		World::End();
		Preferences::Close();
		SetWebScript({});
		SetPingScript({});
		SetShippedFolder("");
	}

	void Start()
	{
		LoadScene("UILogo");
		ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	}
	static bool BoardStands() { return TileMapEditorManager::instance->GetBoard(); }
	// The program is gone from one moment to the next: nothing leaves any more, and nobody says goodbye.
	void Kill()
	{
		QVNetworkManager::Connect("", 0);
		World::End();
	}

	Board &board() { return *TileMapEditorManager::instance->GetBoard(); }
	Vec2 PlaceOf(Cell cell)
	{
		return Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(
			TileMapEdit::GetTilePos(board().GetLand(), cell)));
	}

	Player player;
	HomeServer server;
};
