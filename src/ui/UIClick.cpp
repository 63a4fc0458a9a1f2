#include "ui/UIClick.h"

#include "engine/Object.h"
#include "engine/motion/Tweens.h"

DESCRIBE(UIClick, mClick, mClickMask, mTweenScale, mTweenAlpha)

void UIClick::ShowClick(bool bFire, Vec3 pos)
{
	GetObject().SetPosition(pos);
	mClick->SetActive(bFire);
	mClickMask->SetActive(!bFire);
	if (mTweenAlpha)
		mTweenAlpha->Restart();
	if (mTweenScale)
		mTweenScale->Restart();
}
