#include "screens/home/FenroNoSpecialGoldTipScript.h"

#include "engine/Log.h"

void FenroNoSpecialGoldTipScript::Open(const GSProto::AwardUnit &)
{
	LogInfo("nobody says yet where more of it comes from");
}
