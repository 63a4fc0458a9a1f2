#include "lobby/UIReNameMessageBox.h"

#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTexts.h"
#include "login/LoginManager.h"
#include "model/OwnPlayer.h"
#include "net/Request.h"
#include "records/gs_login.h"
#include "social/PublicId.h"
#include "ui/TypedText.h"
#include "windows/UINetTipsSgl.h"

DESCRIBE(UIReNameMessageBox, mInput, mNotice, OnOkEvent, OnCancel)
DESCRIBE(UIReNameMessageBoxSgl, Open)

namespace {
const LobbyDoor nameDoor(61508, [] { UIReNameMessageBoxSgl::Open(false); });
}

void UIReNameMessageBoxSgl::Open(bool bIsCreate)
{
	if (Ref<UIReNameMessageBox> box = UIWindowSgl::Open())
		box->Open(bIsCreate);
}

void UIReNameMessageBox::Open(bool bIsCreate)
{
	mIsCreate = bIsCreate;
	mNotice->GetObject().SetActive(false);
	if (!bIsCreate)
		mInput->SetText(Preferences::GetText(LocalConstKey::NickName));
	mInput->SetFocus(true);
}

void UIReNameMessageBox::OnOkEvent()
{
	const TypedText name = TypedText::Take(*mInput, {.places = 12,
														.whenEmpty = lobbyText::KEY_INPUT_NICK_MUST,
														.whenReserved = lobbyText::KEY_INPUT_RESERVED_WORLDS});
	if (name.complaint)
		return Warn(name.complaint);
	if (!mIsCreate && !OwnProfile())
		return;
	SendName(name.text);
	OnCancel();
	UINetTipsSgl::Show();
	GlobalEventManager::GetInstance().SetEvent(EVENT_SET_NAME_UI_OPEN);
	LoginManager::GetInstance().SetAnnouncement();
}

// The server wants the whole profile, not only the name. A new player has none yet.
void UIReNameMessageBox::SendName(const std::string &name)
{
	GSProto::AccountProfile profile{.strName = name, .iHeadId = 1, .iSex = 1};
	if (!mIsCreate) {
		const PlayInfoData &own = *OwnProfile();
		profile.iHeadId = own.mPortraitID;
		profile.iAge = own.mAge;
		profile.iSex = SexOf(own);
		profile.strSignature = own.mSignature;
	}
	profile.strFlag = Preferences::GetText(LocalConstKey::Country);
	SendRequest(
		GSProto::CM_SET_ACCOUNT_PROFILE, &GSProto::CSMessage::csSetProfile, {.profile = profile, .bCreate = false});
}

void UIReNameMessageBox::Warn(int text)
{
	mNotice->SetText(TextOf(text));
	mNotice->GetObject().SetActive(true);
	CancelAllCalls(); // or the timer of an earlier warning would hide this one
	CallLater<&UIReNameMessageBox::HideNotice>(3);
}

void UIReNameMessageBox::HideNotice()
{
	mNotice->GetObject().SetActive(false);
}

void UIReNameMessageBox::OnCancel()
{
	UIReNameMessageBoxSgl::PopHidden();
}
