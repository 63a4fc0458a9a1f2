#include "config/LocManager.h"
#include "core/AssetBundleMgr.h"
#include "core/DownLoadProgress.h"
#include "core/GameData.h"
#include "core/Resources.h"
#include "engine/Log.h"
#include "engine/Program.h"
#include "engine/World.h"
#include "lobby/Lobby.h"
#include "login/MapScenes.h"
#include "platform/HomeAds.h"
#include "platform/HomeSignIn.h"
#include "platform/HomeTill.h"

namespace {
// Loads all pictures, sounds and texts, and shows a single scene. Returns false, and logs an error, when there is no
// such scene.
bool ShowScene(const std::string &name)
{
	if (!Resources::Has(name)) {
		LogError("there is no scene " + name);
		return false;
	}
	AssetBundleMgr::InitlizeAssetBundle(AssetBundleInitFinish([name](bool, const std::string &) {
		LocManager::GetInstance().Initlize();
		LoadScene(name);
	}),
		AssetBundleProgress([](const DownLoadProgress &) {}));
	return true;
}

bool Start(const ProgramOptions &options)
{
	ConnectGameData();
	if (!Resources::CanOpen())
		return false;
	PrepareSprites();
	SetService<Purchases>(std::make_unique<HomeTill>());
	SetService<Ads>(std::make_unique<HomeAds>());
	SetService<GamesService>(std::make_unique<HomeGamesService>());
	SetService<SocialNetwork>(std::make_unique<HomeSocialNetwork>());
	if (!options.scene.empty())
		return ShowScene(options.scene);
	if (options.isLobby)
		mainScene = std::string(Lobby::Scene);
	LoadScene("UILogo");
	return true;
}
}

int main(int argc, char **argv)
{
	ProgramOptions options;
	switch (options.Read(argc, argv)) {
	case ProgramOptions::Reading::Done:
		return 0;
	case ProgramOptions::Reading::Wrong:
		return 2;
	case ProgramOptions::Reading::Play:
		break;
	}
	return RunProgram(options, [&options] { return Start(options); });
}
