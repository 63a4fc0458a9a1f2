#include "board/scene/SceneMarks.h"

#include "board/TileMapEditorManager.h"
#include "engine/World.h"

#include <algorithm>

DESCRIBE(ScenePlayerStart, ID)
DESCRIBE(SceneRefreshPoint)
DESCRIBE(SceneGuideActor)
DESCRIBE(SceneGuideRobot)
DESCRIBE(SceneGrassID, iSceneGrassID, mGrass, mColor)
DESCRIBE(SceneLoader, mSceneName)

void SceneGrassID::OnStart()
{
	SetEnabled(!TileMapEditorManager::HasInstance());
}

void SceneGrassID::OnLate()
{
	if (mGrass && mbIsHide != mbIsHideLastFrame)
		mGrass->SetColor(mbIsHide ? mColor : Color());
	mbIsHideLastFrame = mbIsHide;
}

void SceneLoader::OnStart()
{
	if (!mSceneName.empty())
		LoadSceneOnTop(mSceneName);
}

Vec3 SceneGravity::GetPointAtTime(float seconds) const
{
	const Vec3 way = glm::mix(vBeginPos, vEndPos, seconds);
	return {way.x, vBeginPos.y + fV * seconds + fG * seconds * seconds / 2, way.z};
}

Vec3 SceneGravity::GetRotationAtTime(float seconds) const
{
	return GetPointAtTime(std::min(seconds + 0.05f, 1.0f)) - GetPointAtTime(std::max(seconds - 0.05f, 0.0f));
}
