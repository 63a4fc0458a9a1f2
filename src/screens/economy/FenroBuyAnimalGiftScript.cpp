#include "screens/economy/FenroBuyAnimalGiftScript.h"

#include "engine/Log.h"
#include "ui/UIRootCacheManager.h"

void FenroBuyAnimalGiftScript::Open(const std::string &strStoreID, int)
{
	LogInfo("this offer cannot be shown yet: " + strStoreID);
}

void FenroBuyAnimalGiftScript::OpenTask(const std::string &strStoreID, int iCountdown)
{
	UIRootCacheManager::OpenTask(enFuncName_FenroBuyAnimalGift, [=] { Open(strStoreID, iCountdown); });
}
