#include "screens/home/DebugDoor.h"

#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "engine/Object.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "windows/SampleTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

DESCRIBE(DebugDoor, OnDebugMenuClick)

void DebugDoor::OnStart()
{
	if (BuildSystemConfig::IsTestBuild())
		GetObject().Parent()->Find("Panel/Container")->SetActive(Preferences::GetInt(LocalConstKey::UIShow) == 0);
	else
		GetObject().SetActive(false);
}

void DebugDoor::OnDebugMenuClick()
{
	constexpr int Taps = 5;
	if (iClickNum < Taps)
		return SampleTipsSgl::Open(Format("Click {0} times to enter the debug menu", Taps - iClickNum++));
	iClickNum = 0;
	OpenWindow(enFuncName_FenroDeBugMenu);
}
