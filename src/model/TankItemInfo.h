#pragma once

#include <map>

// A hero that the player owns.
struct TankItemInfo {
	int mTankID = 0;
	int iCurQuilty = 0;
	int iFightLv = 0;
	std::map<int, int> mTuvo_Role_Property; // by Tuvo_Role_Property
};
