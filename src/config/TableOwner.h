#pragma once

#include "config/ConfigTable.h"

// The base of those who own tables and answer what stands in them. There is one of each, and it is always there; its
// tables are empty until the start has loaded them:
//
//     SoundManager::GetInstance().GetSoundStr(id);
//
// The owner's source file instantiates GetInstance, so that its callers need not (config/TableOwnerMaking.h).
template <class T>
class TableOwner {
public:
	static T &GetInstance();
};
