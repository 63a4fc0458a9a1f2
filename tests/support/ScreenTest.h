#pragma once

#include "board/GameElements.h"
#include "config/GameRes.h"
#include "support/PackedGame.h"

// Over the home screen with the real data and tables, to open windows there.
class ScreenTest : public PackedGame {
protected:
	ScreenTest() : PackedGame("UILogin")
	{
		GameRes::Init();
		GameElements::GetInstance().Load();
	}

	// A picture of the screen, to be looked at: in the folder for the tests' own files.
	void Save(const std::string &name)
	{
		player.Pass(0.3f);
		player.SavePicture(testing::TempDir() + "/" + name + ".png");
	}
};
