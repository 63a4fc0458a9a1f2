#include "windows/UINetTipsSgl.h"

#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/World.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(UINetTips, mTips)
DESCRIBE(UINetTipsSgl)

namespace {
constexpr float LongestWait = 30;
constexpr int ServerFault = 10012; // the number of a text
}

void UINetTips::SetDisplay(bool isShow)
{
	mTips->SetActive(isShow);
}

void UINetTips::WaitAnew()
{
	CancelAllCalls();
	if (mTips->IsActive()) // otherwise it only blocks touches until the caller hides it
		CallLater<&UINetTips::WaitTime>(LongestWait);
}

void UINetTips::WaitTime()
{
	SampleTipsSgl::Open(TextOf(ServerFault), TipsType::Warn);
	UINetTipsSgl::Hidden();
}

void UINetTipsSgl::Show(bool isShow)
{
	if (!FindObject("UIRootCache"))
		return; // while the maps change there is nothing that the player could touch
	const bool isOpen = bool(GetOpen());
	const Ref<UINetTips> overlay = Open();
	if (!overlay)
		return;
	if (!isOpen)
		overlay->SetDisplay(isShow);
	overlay->WaitAnew();
}
