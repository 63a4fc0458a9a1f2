#pragma once

#include "config/ConfigTable.h"

// Base class of singletons that own tables and answer questions about them. Each always exists; its tables are empty
// until the start of the game has loaded them:
//
//     SoundManager::GetInstance().GetSoundStr(id);
//
// The owner's source file instantiates GetInstance (see config/TableOwnerMaking.h), so that its callers need not.
template <class T>
class TableOwner {
public:
	static T &GetInstance();
};
