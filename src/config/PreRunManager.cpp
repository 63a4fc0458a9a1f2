#include "config/PreRunManager.h"

#include "config/LocManager.h"
#include "config/TableOwnerMaking.h"

template class TableOwner<PreRunManager>;

std::string PreRunManager::GetText(int id) const
{
	return mTexts.GetText(GetLanguage(), id);
}

int PreRunManager::GetLanguage()
{
	return LocManager::GetLanguage();
}
