#include "screens/home/FenroActivityScript.h"

#include "engine/Log.h"

void FenroActivityScript::ReceiveLeftReward(int activity, int, int, int)
{
	LogInfo("the rewards left in activity " + std::to_string(activity) + " cannot be taken yet");
}
