#include "windows/UINetTipsSgl.h"

#include "engine/Object.h"

DESCRIBE(UINetTips, mTips)
DESCRIBE(UINetTipsSgl)

void UINetTips::SetDisplay(bool isShow)
{
	mTips->SetActive(isShow);
}

void UINetTipsSgl::Show(bool isShow)
{
	const bool isOpen = bool(GetOpen());
	if (Ref<UINetTips> overlay = Open(); overlay && !isOpen)
		overlay->SetDisplay(isShow);
}
