#include "screens/economy/FenroMaterialMessageBoxScript.h"

#include "engine/Log.h"

void FenroMaterialMessageBoxScript::Open(const std::vector<GSProto::AwardUnit> &, const OnEventCallBack &callback)
{
	LogInfo("missing materials cannot be bought yet");
	callback(enClickType::enType_NO);
}
