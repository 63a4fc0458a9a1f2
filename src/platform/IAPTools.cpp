#include "platform/IAPTools.h"

#include "engine/Log.h"

DESCRIBE(IAPTools)

void IAPTools::Init()
{
	LogInfo("nothing can be bought yet");
}
