#include "screens/economy/FenroBuyNewPlayerGiftScript.h"

#include "engine/Log.h"
#include "ui/UIRootCacheManager.h"

void FenroBuyNewPlayerGiftScript::Open(const std::string &strStoreID, int)
{
	LogInfo("this offer cannot be shown yet: " + strStoreID);
}

void FenroBuyNewPlayerGiftScript::OpenTask(const std::string &strStoreID, int iCountdown)
{
	UIRootCacheManager::OpenTask(enFuncName_FenroBuyNewPlayerGift, [=] { Open(strStoreID, iCountdown); });
}
