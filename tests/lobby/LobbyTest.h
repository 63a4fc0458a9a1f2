#pragma once

#include "config/LocManager.h"
#include "engine/ui/Label.h"
#include "lobby/Lobby.h"
#include "login/MapScenes.h"
#include "model/OwnPlayer.h"
#include "social/PublicId.h"
#include "support/ServedGame.h"
#include "ui/QVGridScript.h"

// The lobby of the older game, for a player who has signed in with the home server.
class LobbyTest : public ServedGame {
protected:
	LobbyTest()
	{
		LoadScene("UILogo");
		player.Pass(0.1f);
		mainScene = std::string(Lobby::Scene);
		EXPECT_TRUE(player.PassUntil([this] { return player.Sees("UIRoot/Lobby"); }));
		player.Pass(0.3f);
	}

	// Opens a door of the lobby. `name` is the number of its text.
	void OpenDoor(int name)
	{
		const std::string text = LocManager::GetInstance().GetText(name);
		for (const Ref<QVBaseCellScript> &door : player.Find("UIRoot/Lobby/Doors").Get<QVGridScript>()->Cells())
			if (door->GetObject().GetBelow<Label>()->Text() == text) {
				door->TouchClicked();
				return player.Pass(0.6f);
			}
		ADD_FAILURE() << "there is no door " << name;
	}
};
