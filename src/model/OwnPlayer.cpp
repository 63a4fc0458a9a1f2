#include "model/OwnPlayer.h"

#include "core/GlobalEventManager.h"

int PlayInfoData::iCurrentLevel()
{
	const RecordRef<PlayInfoData> own = OwnProfile();
	return own ? own->mPlayerLevel : 0;
}

void OwnPlayer::SetPlayInfoData(RecordRef<PlayInfoData> data)
{
	mPlayInfoData = std::move(data);
	EventArgs_RefreshProperty figures;
	if (const RecordRef<PlayInfoData> &own = mPlayInfoData)
		figures = {OPER_ADD, own->mDiamond, own->mGold, own->mCocoaBeans, own->mIron, own->mSource};
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, figures);
}
