#include "screens/economy/FenroBuyLandScript.h"

#include "engine/Log.h"
#include "ui/UIRootCacheManager.h"

void FenroBuyLandScript::OpenByStoreID(const std::string &strStoreID, int)
{
	LogInfo("this offer cannot be shown yet: " + strStoreID);
}

void FenroBuyLandScript::OpenTask(const std::string &strStoreID, int iCountdown)
{
	UIRootCacheManager::OpenTask(enFuncName_FenroBuyLand, [=] { OpenByStoreID(strStoreID, iCountdown); });
}
