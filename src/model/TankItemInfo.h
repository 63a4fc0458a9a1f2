#pragma once

#include "model/Entity.h"

#include <map>
#include <memory>

// A hero that the player owns.
struct TankItemInfo {
	int mTankID = 0;
	int mTankUUID = 0;
	bool mIsGet = false; // owned, not only shown
	int iCurQuilty = 0;
	int iHealthLv = 0;
	int iFightLv = 0;
	bool mIsResonate = false; // counts as a hero of mResonateLevel
	int mResonateLevel = 0;
	std::map<int, int> mTuvo_Role_Property; // by Tuvo_Role_Property
	std::shared_ptr<Entity> mTankEntity;    // the hero himself, with what he wears
};
