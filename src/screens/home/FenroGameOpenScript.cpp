#include "screens/home/FenroGameOpenScript.h"

#include "engine/Log.h"

void FenroGameOpenScript::Open()
{
	LogInfo("not built yet: the opening of the game");
}
