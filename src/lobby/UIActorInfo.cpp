#include "lobby/UIActorInfo.h"

#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/Actor.h"
#include "model/GameManager.h"
#include "model/PlayerSystem.h"
#include "ui/PersonCard.h"

DESCRIBE(UIActorInfo, mPerson, mLabelLevel)

namespace {
constexpr int KEY_ACTOR_LEVELDES = 1280;
}

void UIActorInfo::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&UIActorInfo::ShowOwn>(this))
		.SubscribeEvent(EVENT_PLAYERLEVEL_CHANGE, Bind<&UIActorInfo::ShowOwn>(this))
		.SubscribeEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&UIActorInfo::ShowOwn>(this));
	ShowOwn();
	CallEvery<&UIActorInfo::CheckNoticeRed>(0, 10);
}

void UIActorInfo::ShowOwn()
{
	const Ref<Actor> player = GameManager::GetInstance().mActor;
	if (!player || !player->mPlayInfoData)
		return;
	const PlayInfoData &profile = *player->mPlayInfoData;
	player->SetHomeActorInfo({.iHeadID = profile.mPortraitID,
		.strActorName = profile.mName,
		.iDuanweiID = profile.mTeamSegmentID,
		.iJobID = profile.mSegmentID,
		.iLevel = profile.mPlayerLevel});
	SetDisplay(player->GetHomeActorInfo());
}

void UIActorInfo::SetDisplay(const HomeActorInfo &info)
{
	mPerson->Show({.mName = info.strActorName,
		.mPortraitID = info.iHeadID ? info.iHeadID : 1,
		.mSegmentID = info.iJobID,
		.mTeamSegmentID = info.iDuanweiID});
	mLabelLevel->SetText(TextOf(KEY_ACTOR_LEVELDES) + ToText(info.iLevel));
}

void UIActorInfo::SetDisplayNickName()
{
	const int head = Preferences::GetInt(LocalConstKey::HeadID, 1);
	mPerson->Show({.mName = Preferences::GetText(LocalConstKey::NickName), .mPortraitID = head ? head : 1});
}

void UIActorInfo::CheckNoticeRed()
{
	if (GameManager::GetInstance().mActor)
		PlayerSystem::SendRedNoticeRequest();
}
