#include "screens/economy/FenroStoreScript.h"

#include "engine/Log.h"

void FenroStoreScript::Open(int)
{
	LogInfo("the store is not open yet");
}
