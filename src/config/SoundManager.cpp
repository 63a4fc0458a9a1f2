#include "config/SoundManager.h"

#include "config/TableOwnerMaking.h"

template class TableOwner<SoundManager>;

void SoundManager::Initlize()
{
	LoadTables(mSoundItemDic, mGuideSoundItemDic);
}

std::string SoundManager::GetSoundStr(int en) const
{
	const auto &item = mSoundItemDic.Find(en);
	return item ? item->mValue : "";
}
