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
