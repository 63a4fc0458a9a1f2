#pragma once

#include "config/ConfigTable.h"
#include "engine/PerRun.h"

// The base of those who own tables and answer what stands in them. There is one of each, and it is always there; its
// tables are empty until the start has loaded them:
//
//     SoundManager::GetInstance().GetSoundStr(id);
template <class T>
class TableOwner {
public:
	static T &GetInstance()
	{
		static PerRun<T> instance;
		return *instance;
	}
};
