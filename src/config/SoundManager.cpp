#include "config/SoundManager.h"

void SoundManager::Initlize()
{
	LoadTables(mSoundItemDic, mGuideSoundItemDic);
}

std::string SoundManager::GetSoundStr(int en) const
{
	const auto &item = mSoundItemDic.Find(en);
	return item ? item->mValue : "";
}
