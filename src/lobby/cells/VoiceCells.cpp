#include "lobby/cells/VoiceCells.h"

#include "config/TextOf.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/BattleTexts.h"
#include "model/PlayerSystem.h"
#include "net/Request.h"
#include "records/gs_social.h"

DESCRIBE(UIAudioNote, mName, mGuanzhuTitle, mAudioIcon1, mAudioIcon2, mAudioIcon3, mTweenAlpha, mHadGuanzhu,
	OnAduioEvent, OnGuanzhuEvent)
DESCRIBE(UIAudioPerform, mLounderArray, mTime)

void UIAudioNote::SetDisplay(int iHandleID, const std::string &strUUID, const std::string &strName)
{
	mName->SetText(strName);
	mHandleID = iHandleID;
	mUUID = strUUID;
	mOpen = true;
	ShowVoice();
	ShowFollowed();
}

void UIAudioNote::ShowVoice()
{
	if (mAudioIcon1)
		mAudioIcon1->SetSprite(mOpen ? "zd_ico1" : "zd_ico2");
	if (mAudioIcon2)
		mAudioIcon2->SetSprite(mOpen ? "zd_anniu4" : "zd_anniu5");
	if (mTweenAlpha)
		mTweenAlpha->SetEnabled(mOpen);
}

void UIAudioNote::ShowFollowed()
{
	mAudioIcon3->SetSprite(mHadGuanzhu ? "zd_anniu11" : "zd_anniu10");
}

void UIAudioNote::OnAduioEvent()
{
	mOpen = !mOpen;
	ShowVoice();
	SendRequest(GSProto::CMD_BAN_VOICE, &GSProto::CSMessage::csBanVoice, {.iEntityHandle = mHandleID, .bBan = !mOpen});
}

void UIAudioNote::OnGuanzhuEvent()
{
	mHadGuanzhu = !mHadGuanzhu;
	ShowFollowed();
	PlayerSystem::SendFollowRequest(mUUID, mHadGuanzhu);
}

void UIAudioPerform::UpdateAudio(int iTime, int iLouder)
{
	if (mTime)
		mTime->SetText(Format(TextOf(battleText::KEY_AUDIONOTE_TALKING), iTime));
	for (int i = 0; i < int(mLounderArray.size()); i++)
		if (mLounderArray[i])
			mLounderArray[i]->SetActive(i < iLouder);
}
