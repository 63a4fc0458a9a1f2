#include "ui/UISwitchBtn.h"

#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

DESCRIBE(UISwitchBtn, mSprite, mDes, mSpriteLeft, mSpriteRight, mPasswd, OnOpenEvent)

void UISwitchBtn::SetDesplay(bool bOpen, const std::string &strDes)
{
	if (mDes)
		mDes->SetText(strDes);
	Show(bOpen);
}

void UISwitchBtn::Show(bool isOpen)
{
	mIsOpen = isOpen;
	mSprite->SetSprite(isOpen ? "xuanze_2" : "xuanze_1");
	mSpriteLeft->GetObject().SetActive(!isOpen);
	mSpriteRight->GetObject().SetActive(isOpen);
}

void UISwitchBtn::OnOpenEvent()
{
	Show(!mIsOpen);
	if (!mPasswd)
		return;
	mPasswd->GetObject().SetActive(mIsOpen);
	mPasswd->SetText(mIsOpen ? ToText(RandomInt(100, 999)) : "");
}

int UISwitchBtn::GetPasswd() const
{
	return mPasswd ? TryReadInt(mPasswd->Text()).value_or(0) : 0;
}
