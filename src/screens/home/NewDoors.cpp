#include "screens/home/NewDoors.h"

#include "config/QVAudioSgl.h"
#include "core/LocalConstKey.h"
#include "core/enSound.h"
#include "engine/Object.h"
#include "model/PlayerNotes.h"
#include "tutorial/GuideManager.h"
#include "windows/UIRootCacheManager.h"

#include <string>

DESCRIBE(NewDoors, mDoors, mSign)

void NewDoors::OnStart()
{
	constexpr float untilAllIsThere = 4, forEach = 2;
	CallEvery<&NewDoors::Look>(untilAllIsThere, forEach);
}

// The doors may be hidden for a window: then the sign disappears as well.
void NewDoors::OnFrame()
{
	if (mSign->IsActive() && !(mShown && mShown->IsActiveInHierarchy()))
		mSign->SetActive(false);
}

void NewDoors::Look()
{
	mSign->SetActive(false);
	if (UIRootCacheManager::GetInstance().Peek() || GuideManager::GetInstance().mCurrentGuide != enGuide_GuideMax)
		return;
	const std::string before = PlayerNotes::Get(LocalConstKey::KnownDoors);
	std::string known = before.empty() ? " " : before;
	for (const Ref<Object> &door : mDoors) {
		if (!door->IsActiveInHierarchy() || known.find(" " + door->Name() + " ") != std::string::npos)
			continue;
		known += door->Name() + " ";
		if (before.empty())
			continue;
		PointOut(*door);
		break;
	}
	if (known != before)
		PlayerNotes::Set(LocalConstKey::KnownDoors, known);
}

void NewDoors::PointOut(Object &door)
{
	mShown = door;
	mSign->SetPosition(door.Position());
	mSign->SetActive(true);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_TASK_NEW);
}
