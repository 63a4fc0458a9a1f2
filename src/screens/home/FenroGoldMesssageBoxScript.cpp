#include "screens/home/FenroGoldMesssageBoxScript.h"

#include "engine/Log.h"

void FenroGoldMesssageBoxScript::Open(int num, const OnEventCallBack &callback)
{
	LogInfo("gold cannot be bought yet: " + std::to_string(num));
	callback(enClickType::enType_NO);
}
