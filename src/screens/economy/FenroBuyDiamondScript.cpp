#include "screens/economy/FenroBuyDiamondScript.h"

#include "engine/Log.h"

void FenroBuyDiamondScript::Open()
{
	LogInfo("diamonds cannot be bought yet");
}
