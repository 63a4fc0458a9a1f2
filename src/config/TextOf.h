#pragma once

#include "config/LocManager.h"

// Returns a text for the player by its number, in his language: TextOf(enLanguage::KEY_CONFIRM).
inline std::string TextOf(int id)
{
	return LocManager::GetInstance().GetText(id);
}
