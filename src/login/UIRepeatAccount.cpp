#include "login/UIRepeatAccount.h"

#include "config/SegmentManager.h"
#include "config/TextOf.h"
#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "login/GardenKeys.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(UIRepeatAccount, mTitle, mTitleDes, mDropBtnLabel, mSaveNewBtnLabel, mSaveOldBtnLabel, mLeftTitle, mRightTitle,
	mDuanWei_0, mTeamDuanWei_0, mDuanWei_1, mTeamDuanWei_1, mDuanWei_Label_0, mTeamDuanWei_Label_0, mDuanWei_Label_1,
	mTeamDuanWei_Label_1, OnDropBtnEvent, OnSaveNewBtnEvent, OnSaveOldBtnEvent, OnBackEvent)
DESCRIBE(UIRepeatAccountSgl)

namespace {
enum WindowText {
	Title = 178,
	TitleDescription,
	LeftTitle,
	RightTitle,
	Drop,
	SaveNew,
	SaveOld,
	Notice = 571,
	ReallyBind = 2227,
};

// Shows a rank. For an unknown rank, the template's content stays.
void ShowRank(int rank, Sprite &icon, Label &name)
{
	if (const auto &row = SegmentManager::GetInstance().GetSegmentItem(rank)) {
		icon.SetSprite(row->mSegmentIcon);
		name.SetText(TextOf(row->mName) + " " + TextOf(row->mNameDes));
	}
}
void ShowTeamRank(int rank, Sprite &icon, Label &name)
{
	if (const auto &row = TeamSegmentManager::GetInstance().GetSegmentItem(rank)) {
		icon.SetSprite(row->mSegmentIcon);
		name.SetText(TextOf(row->mName));
	}
}

GSProto::GameAccount SignedIn()
{
	const std::string type = Preferences::GetText(LocalConstKey::SSOType);
	const std::string user = Preferences::GetText(LocalConstKey::SSOUserID);
	GSProto::GameAccount account{.strUUID = Preferences::GetText(LocalConstKey::UserUUID)};
	if (type == LocalConstKey::SSOApplePrefix) {
		account.iAccountType = GSProto::enAccountType_GAMECENTER;
		account.gameCenterAccount =
			GSProto::AccountGameCenter{.strPlayerID = user, .strAccessToken = gardenKeys::signedIn->token};
	} else if (type == LocalConstKey::SSOGooglePrefix) {
		account.iAccountType = GSProto::enAccountType_GOOGLE;
		account.googleAccount = GSProto::AccountGoogle{.strID = user, .strIDToken = gardenKeys::signedIn->token};
	}
	return account;
}
}

void UIRepeatAccount::Open(const GSProto::AccountSegment &data)
{
	const Ref<TankSystem> heroes = OwnSystem<TankSystem>();
	if (!heroes)
		return LogError(OwnPlayer::Get() ? "TankSystem is Null" : "Actor is Null");
	heroes->mRepeatAccountData = data;
	SetDiplay();
}

void UIRepeatAccount::SetDiplay()
{
	const Ref<TankSystem> heroes = OwnSystem<TankSystem>();
	if (!heroes || !heroes->mRepeatAccountData)
		return LogError("Data is Null");
	const std::pair<Ref<Label>, int> captions[] = {{mTitle, Title}, {mTitleDes, TitleDescription},
		{mDropBtnLabel, Drop}, {mSaveNewBtnLabel, SaveNew}, {mSaveOldBtnLabel, SaveOld}, {mLeftTitle, LeftTitle},
		{mRightTitle, RightTitle}};
	for (const auto &[label, text] : captions)
		label->SetText(TextOf(text));
	ShowRank(heroes->mRepeatAccountData->iSegment, *mDuanWei_0, *mDuanWei_Label_0);
	ShowTeamRank(heroes->mRepeatAccountData->iTeamSegment, *mTeamDuanWei_0, *mTeamDuanWei_Label_0);
	ShowRank(Preferences::GetInt(LocalConstKey::CurSegmentID, 1), *mDuanWei_1, *mDuanWei_Label_1);
	ShowTeamRank(Preferences::GetInt(LocalConstKey::CurTeamSegmentID, 1), *mTeamDuanWei_1, *mTeamDuanWei_Label_1);
	GetObject().SetActive(true);
}

void UIRepeatAccount::OnDropBtnEvent()
{
	OnBackEvent();
}

void UIRepeatAccount::OnSaveNewBtnEvent()
{
	SendBindAccountReq(true);
	OnBackEvent();
}

void UIRepeatAccount::OnSaveOldBtnEvent()
{
	SendBindAccountReq(false);
	OnBackEvent();
}

void UIRepeatAccount::OnBackEvent()
{
	UIRepeatAccountSgl::PopHidden();
}

// Asks for confirmation. The callback must not use this window, which is closed when the player answers.
void UIRepeatAccount::SendBindAccountReq(bool bUseCurrentData)
{
	UIMessageBoxSgl::Open({.mTitle = TextOf(Notice),
							  .mContent = TextOf(ReallyBind),
							  .mLeftBtnDes = TextOf(enLanguage::KEY_MESSAGEBOX_CANCEL),
							  .mRightBtnDes = TextOf(enLanguage::KEY_CONFIRM)},
		[bUseCurrentData](enClickType type) { HandleSendBindAccountReqEvent(bUseCurrentData, type); });
}

void UIRepeatAccount::HandleSendBindAccountReqEvent(bool bUseCurrentData, enClickType type)
{
	UIMessageBoxSgl::PopHidden();
	if (type == enClickType::enType_YES)
		SendRequest(GSProto::CMD_DO_BINDACCOUNT, &GSProto::CSMessage::reqBindAccount,
			{.account = SignedIn(), .useCurrentData = bUseCurrentData});
}

void UIRepeatAccountSgl::Open(const GSProto::AccountSegment &data)
{
	if (Ref<UIRepeatAccount> window = UIWindowSgl::Open())
		window->Open(data);
}
