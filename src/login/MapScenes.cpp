#include "login/MapScenes.h"

#include "board/TileMapEditorManager.h"
#include "engine/World.h"

void mapScenes::LoadDiyMapScene(int mode, int activityId)
{
	if (mode == eMM_MainGame && !mainScene->empty())
		return LoadScene(*mainScene);
	TileMapEditorManager::LoadSceneSync(eMapMode(mode), activityId);
}

void mapScenes::LoadMainScene()
{
	LoadDiyMapScene(eMM_MainGame, -1);
}

void mapScenes::LoadInstanceScene()
{
	LoadDiyMapScene(eMM_Instancing1, -1);
}
