#include "ui/UIMessageAuthInput.h"

#include "engine/ui/InputField.h"
#include "engine/ui/Sprite.h"

DESCRIBE(UIMessageAuthInputScript, mContent, mTipIcon)
DESCRIBE(UIMessageAuthInput)

void UIMessageAuthInput::Open(const MessageBoxData &data, OnEventCallBack callback)
{
	if (Ref<UIMessageAuthInputScript> box = UIWindowSgl::Open())
		box->Open(data, std::move(callback));
}

const std::string &UIMessageAuthInputScript::Text() const
{
	return mContent->Text();
}

void UIMessageAuthInputScript::ShowBody(const MessageBoxData &data)
{
	mContent->SetText(data.mContent);
	mTipIcon->SetSprite(data.mTipIcon);
}

void UIMessageAuthInputScript::OnCloseEvent()
{
	UIMessageAuthInput::PopHidden();
}
