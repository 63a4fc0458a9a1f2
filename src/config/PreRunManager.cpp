#include "config/PreRunManager.h"

#include "config/LocManager.h"

std::string PreRunManager::GetText(int id) const
{
	return mTexts.GetText(GetLanguage(), id);
}

int PreRunManager::GetLanguage()
{
	return LocManager::GetLanguage();
}
