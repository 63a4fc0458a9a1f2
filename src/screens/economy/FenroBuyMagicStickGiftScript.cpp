#include "screens/economy/FenroBuyMagicStickGiftScript.h"

#include "engine/Log.h"
#include "ui/UIRootCacheManager.h"

void FenroBuyMagicStickGiftScript::Open(const std::string &strStoreID, int)
{
	LogInfo("this offer cannot be shown yet: " + strStoreID);
}

void FenroBuyMagicStickGiftScript::OpenTask(const std::string &strStoreID, int iCountdown)
{
	UIRootCacheManager::OpenTask(enFuncName_FenroBuyMagicStickGift, [=] { Open(strStoreID, iCountdown); });
}
