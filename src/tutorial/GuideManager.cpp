#include "tutorial/GuideManager.h"

#include "model/Actor.h"

DESCRIBE(GuideManager)

bool GuideManager::isFunctionOpen(int id)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile && profile->mGuideStep >> id & 1;
}
