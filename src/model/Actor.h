#pragma once

#include "model/Entity.h"
#include "model/PlayInfoData.h"

// The player who is signed in.
class Actor : public Entity {
public:
	Actor() : mOwnProfile(MakeOwned<PlayInfoData>()), mPlayInfoData(mOwnProfile.get()) {}

	void Release() override { mOwnProfile.reset(); }

private:
	Owned<PlayInfoData> mOwnProfile;

public:
	Ref<PlayInfoData> mPlayInfoData; // none once the player is released
};
