#pragma once

#include "model/Entity.h"
#include "model/PlayInfoData.h"
#include "model/TankSystem.h"

// The player who is signed in.
class Actor : public Entity {
public:
	Actor() : mOwnProfile(MakeOwned<PlayInfoData>()), mPlayInfoData(mOwnProfile.get())
	{
		mSubSystemList.push_back(MakeOwned<TankSystem>());
	}

	void Release() override { mOwnProfile.reset(); }

private:
	Owned<PlayInfoData> mOwnProfile;

public:
	Ref<PlayInfoData> mPlayInfoData; // none once the player is released
};
