#include "lobby/UIGetFocusBoxScript.h"

#include "core/GlobalEventManager.h"
#include "lobby/Lobby.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "social/FollowButton.h"
#include "ui/PersonCard.h"

DESCRIBE(UIGetFocusBoxScript, mPerson, mFollow, OnCloseClick)
DESCRIBE(UIGetFocusBoxSgl)

namespace {
const LobbyDoor focusDoor(61511, [] {
	UIGetFocusBoxSgl::Open(PlayInfoData{.mUUID = "lin", .mName = "Lin"});
	PlayerSystem::SendQueryPlayerInfoRequest("lin"); // the answer fills in the rest
});
}

void UIGetFocusBoxSgl::Open(const RecordRef<PlayInfoData> &data)
{
	if (Ref<UIGetFocusBoxScript> box = UIWindowSgl::Open())
		box->Open(data);
}

void UIGetFocusBoxScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_CMD_PLAYERINFOREFRESH, Bind<&UIGetFocusBoxScript::HandleFocusRefreshEvent>(this));
}

void UIGetFocusBoxScript::Open(const RecordRef<PlayInfoData> &data)
{
	SetDisPlay(data);
}

void UIGetFocusBoxScript::SetDisPlay(const RecordRef<PlayInfoData> &data)
{
	mData = data;
	mPerson->Show(*data);
	mFollow->Show(data);
}

void UIGetFocusBoxScript::HandleFocusRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event)
{
	if (mData && event.IsAbout(mData->mUUID) && event.isSuccess == 0)
		SetDisPlay(event.mPlayerInfo);
}

void UIGetFocusBoxScript::OnCloseClick()
{
	UIGetFocusBoxSgl::PopHidden();
}
