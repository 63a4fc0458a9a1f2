#include "lobby/UIFTGroupInvitationMessageBoxScript.h"

#include "config/LocManager.h"
#include "engine/ui/Label.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTexts.h"
#include "model/PlayInfoData.h"
#include "ui/PersonCard.h"

DESCRIBE(UIFTGroupInvitationMessageBoxScript, mPerson, mLabelDes)
DESCRIBE(UIFTGroupInvitationMessageBoxSgl)

namespace {
// No server sends invitations here, so the lobby makes up one.
void ShowExample()
{
	const LocManager &texts = LocManager::GetInstance();
	UIFTGroupInvitationMessageBoxSgl::Open({.mTitle = texts.GetText(lobbyText::TeamInvitation),
											   .mLeftBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_CANCEL),
											   .mRightBtnDes = texts.GetText(enLanguage::KEY_CONFIRM),
											   .mPlayerName = "Mia",
											   .mHeadID = 2,
											   .mDanID = 2,
											   .strInvitationDes = texts.GetText(lobbyText::KEY_CHATINVITATION_DES1)},
		OnEventCallBack([](enClickType) { UIFTGroupInvitationMessageBoxSgl::PopHidden(); }));
}
const LobbyDoor teamInvitationDoor(lobbyText::TeamInvitation, ShowExample);
}

void UIFTGroupInvitationMessageBoxSgl::Open(const MessageBoxData &data, OnEventCallBack callback)
{
	if (Ref<UIFTGroupInvitationMessageBoxScript> box = UIWindowSgl::Open())
		box->Open(data, std::move(callback));
}

void UIFTGroupInvitationMessageBoxScript::ShowBody(const MessageBoxData &data)
{
	mPerson->Show({.mName = data.mPlayerName, .mPortraitID = data.mHeadID, .mTeamSegmentID = data.mDanID});
	mLabelDes->SetText(data.strInvitationDes);
}
