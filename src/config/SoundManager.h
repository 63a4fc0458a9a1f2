#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

// The clips of all sounds, and the spoken lines of the tutorial.
class SoundManager : public TableOwner<SoundManager> {
public:
	void Initlize();

	// Returns the name of a sound's clip; empty when there is no such sound.
	std::string GetSoundStr(int en) const;
	const RecordRef<QVGame::GuideSoundItem> &GetGuideSoundItem(int iGuideSoundID) const
	{
		return mGuideSoundItemDic.Find(iGuideSoundID);
	}

private:
	ConfigTable<QVGame::Sound> mSoundItemDic;
	ConfigTable<QVGame::GuideSound> mGuideSoundItemDic;
};
