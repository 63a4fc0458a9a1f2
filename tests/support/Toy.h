#pragma once

#include "config/LocManager.h"
#include "support/PackedGame.h"

// One of the scenes beside the game, as `--scene` shows it.
class Toy : public PackedGame {
protected:
	explicit Toy(std::string_view scene) : PackedGame(scene)
	{
		LocManager::GetInstance().Initlize();
		LocManager::SetLanguage(enLocalization::KEY_EN);
		player.Pass(0.04f);
	}

	// Saves pictures in both languages below $TEST_TMPDIR, for developers to look at.
	void Save(const std::string &name)
	{
		player.SavePicture(testing::TempDir() + "/" + name + ".png");
		LocManager::SetLanguage(enLocalization::KEY_CN);
		player.SavePicture(testing::TempDir() + "/" + name + "_zh.png");
		LocManager::SetLanguage(enLocalization::KEY_EN);
	}
};
