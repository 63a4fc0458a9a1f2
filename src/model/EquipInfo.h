#pragma once

#include "engine/Record.h"

// A piece of equipment. An empty place of a hero holds one whose mEquipID is 0.
struct EquipInfo {
	int mEquipID = 0;
	int mUUID = 0;
	int mOwnerUUID = 0; // the hero who wears it
	int mNum = 0;
	int mFightValue = 0; // how much it adds to the strength of the hero who wears or may wear it
	int mLevel = 0;
	int mQuilty = 0;
	int mExp = 0;
};
using EquipRef = RecordRef<EquipInfo>;
