#include "login/BattleScene.h"

#include "config/TankFactory.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "login/LoginManager.h"
#include "records/gs_battle_room.h"
#include "windows/UIRootCacheManager.h"

#include <cmath>

DESCRIBE(PlayerCreateHelper)

namespace {
constexpr char screens[] = "UIBattle";
}

void PlayerCreateHelper::CreatePlayer()
{
	LoginManager::GetInstance().CreateLocalPlayer();
}

Routine battleScene::LoadSceneAsync(Component &, std::string loadSceneName)
{
	LoadSceneOnTop(loadSceneName);
	co_await Until([&loadSceneName] { return IsSceneLoaded(loadSceneName); });
	UIRootCacheManager::GetInstance().Initlize();
	co_await NextFrame();
	LoadSceneOnTop(screens);
	co_await Until([] { return IsSceneLoaded(screens); });
	const Ref<Object> place = FindObject("ActorHelper");
	const Ref<PlayerCreateHelper> helper = place ? place->Get<PlayerCreateHelper>() : nullptr;
	if (helper)
		helper->CreatePlayer();
	else
		LogError(place ? "No playerCreateHelper" : "No ActorHelper obj");
	GlobalEventManager::GetInstance().SetEvent(EVENT_DEL_BROKEN_TILES);
}

Ref<Object> battleScene::GetTank(int iTankID, int iSkinID, bool bIsFirend)
{
	const auto &hero = TankFactory::GetInstance().GetTankItem(iTankID);
	if (!hero)
		return nullptr;
	const int skinId = iSkinID > 0 ? iSkinID : hero->mTankDefaultSkinID;
	const auto &skin = TankFactory::GetInstance().GetTankSkinItemByID(skinId);
	if (!skin) {
		LogError("iSkinID : " + std::to_string(skinId) + " is error !!!");
		return nullptr;
	}
	const LoginManager &login = LoginManager::GetInstance();
	const bool isAgainstComputer = login.mGameSecondType == GSProto::GameSecondType_PVE || login.mIsGuideBattle;
	const bool isEnemy = isAgainstComputer && !bIsFirend && !skin->mOrcArtName.empty();
	const Ref<Object> figure =
		AssetBundleMgr::GetAssetObject(BundleKind::BattleTank, isEnemy ? skin->mOrcArtName : skin->mArtName).Template();
	if (figure) {
		const Vec3 position = figure->LocalPosition();
		figure->SetLocalPosition({position.x, 0, position.z});
	}
	return figure;
}

void battleScene::AdjustBattleTraRotation(Object &figure)
{
	figure.SetLocalRotation(figure.LocalRotation() * FromEuler({0, 0, 45}));
}

void battleScene::SetCameraPerspective(Camera &camera, float fieldOfView)
{
	constexpr float CAMERAVIEW = 16.8f; // from the upper to the lower edge
	const Vec3 place = camera.GetObject().LocalPosition();
	camera.GetObject().SetLocalPosition({place.x, CAMERAVIEW / 2 / std::tan(glm::radians(fieldOfView) / 2), place.z});
	camera.orthographicSize = CAMERAVIEW / 2;
}
