#pragma once

#include "engine/Record.h"

// A piece of equipment that a hero can wear, or does. An empty place holds one whose mEquipID is 0.
struct EquipInfo {
	int mEquipID = 0;
	int mUUID = 0;
	int mOwnerUUID = 0; // the hero who wears it
	int mNum = 0;
	int mFightValue = 0; // how much stronger it makes the hero who wears it, or for whom it is looked at
	int mLevel = 0;
	int mQuilty = 0;
	int mExp = 0;
};
using EquipRef = RecordRef<EquipInfo>;
