#include "platform/AdManager.h"

#include "engine/Log.h"
#include "engine/services/Ads.h"

DESCRIBE(AdManager)

void AdManager::EnableAd(bool yesno)
{
	if (yesno)
		LogInfo("there are no ads yet");
}

void AdManager::SetPersonalInformation(bool isAllowed)
{
	Service<Ads>().doNotSell = !isAllowed;
}

void AdManager::ShowSpeedAd(bool)
{
	LogInfo("there are no ads yet");
}

void AdManager::ResetAdCD(std::string_view name)
{
	LogInfo("no wait begins for " + std::string(name) + ": there are no ads yet");
}
