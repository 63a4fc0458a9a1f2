#include "lobby/UIShareMessageScript.h"

#include "config/TextOf.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "lobby/LobbyTexts.h"
#include "ui/MessageBoxData.h"
#include "ui/TypedText.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(UIShareMessageScript, mInput, mLeftBtn, OnLeftBtnClick, OnRightBtnClick, OnClickEvent)
DESCRIBE(UIShareMessageSgl)

namespace {
constexpr TypedText::Rule Words{.places = 100, .whenReserved = lobbyText::KEY_PLAYERSHARE_DESSAVE};

std::string UsualWords()
{
	return TextOf(lobbyText::KEY_PLAYERSHARE_DEFAULTSHAREDES);
}
}

void UIShareMessageSgl::Open(OnInputEventCallBack callback, const std::string &strDes)
{
	if (Ref<UIShareMessageScript> box = UIWindowSgl::Open())
		box->Open(std::move(callback), strDes);
}

void UIShareMessageScript::OnCreated()
{
	mInput->onChanged.Add(Bind<&UIShareMessageScript::ChangeInputValue>(this));
	mInput->onSubmitted.Add(Bind<&UIShareMessageScript::OnSubmitClick>(this));
}

void UIShareMessageScript::Open(OnInputEventCallBack callback, const std::string &strDes)
{
	onEventCallBack = std::move(callback);
	mInput->SetText(strDes);
	ChangeInputValue(strDes);
}

void UIShareMessageScript::ChangeInputValue(const std::string &text)
{
	SetLeftBtn(text != UsualWords());
}

void UIShareMessageScript::SetLeftBtn(bool bIsClick)
{
	mLeftBtn->SetEnabled(bIsClick);
}

void UIShareMessageScript::OnSubmitClick(const std::string &)
{
	TypedText::Take(*mInput, Words);
}

void UIShareMessageScript::OnLeftBtnClick()
{
	mInput->SetText(UsualWords());
	SetLeftBtn(false);
}

void UIShareMessageScript::OnRightBtnClick()
{
	const TypedText words = TypedText::Take(*mInput, Words);
	if (words.complaint)
		SampleTipsSgl::Open(TextOf(words.complaint));
	else
		onEventCallBack(enClickType::enType_YES, words.text);
}

void UIShareMessageScript::OnClickEvent()
{
	UIShareMessageSgl::PopHidden();
}
