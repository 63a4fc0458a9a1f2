#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

// Which clip is played for a sound, and what the tutorial says aloud.
class SoundManager : public TableOwner<SoundManager> {
public:
	void Initlize();

	// The name of the clip; empty when there is no such sound.
	std::string GetSoundStr(int en) const;
	const RecordRef<QVGame::GuideSoundItem> &GetGuideSoundItem(int iGuideSoundID) const
	{
		return mGuideSoundItemDic.Find(iGuideSoundID);
	}

private:
	ConfigTable<QVGame::Sound> mSoundItemDic;
	ConfigTable<QVGame::GuideSound> mGuideSoundItemDic;
};
