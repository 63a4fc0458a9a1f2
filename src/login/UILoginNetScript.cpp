#include "login/UILoginNetScript.h"

#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"

DESCRIBE(UILoginNetScript, mTweenScale, mLabel)

void UILoginNetScript::OnEnabled()
{
	mTweenScale->Restart();
}

void UILoginNetScript::OnFrame()
{
	mLabel->SetText(std::to_string(int(mTweenScale->GetObject().LocalScale().x * 100)) + "%");
}
