#pragma once

#include "board/GameElements.h"
#include "core/GlobalEventManager.h"
#include "garden/BoardCounters.h"
#include "login/GameRes.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "support/PackedGame.h"
#include "windows/UINetTipsSgl.h"

// The screen over the home map with the real data, for a player who has signed in. There is no board, and no server.
class HomeScreen : public PackedGame {
protected:
	HomeScreen() : PackedGame("UILogo")
	{
		GameRes::Init();
		GameElements::GetInstance().Load();
		GameManager::GetInstance().CreateActorFromNet();
		for (int id = eP_Gold; id < eP_Num; id++)
			BoardCounters::GetInstance().SetFromServer(ePropId(id), id == eP_Exp ? 0 : 20);
		OwnProfile()->mPlayerLevel = 1;
		LoadScene("UILogin");
		player.Pass(0.1f);
		UINetTipsSgl::Hidden();
	}

	template <class Cargo>
	static void Tell(GlobalEventDef<Cargo> event, const std::type_identity_t<Cargo> &args)
	{
		GlobalEventManager::GetInstance().SetEvent(event, args);
	}
	// Saves a picture of the screen in the folder for the tests' own files, for developers to look at.
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/" + name + ".png"); }
};
