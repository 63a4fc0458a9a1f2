#pragma once

#include "config/LocManager.h"

// What the player reads, by its number: TextOf(enLanguage::KEY_CONFIRM).
inline std::string TextOf(int id)
{
	return LocManager::GetInstance().GetText(id);
}
