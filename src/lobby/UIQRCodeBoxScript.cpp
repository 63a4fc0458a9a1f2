#include "lobby/UIQRCodeBoxScript.h"

#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTexts.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "social/FollowButton.h"
#include "social/PeopleTexts.h"
#include "social/PublicId.h"
#include "ui/PersonCard.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(UIQRCodeBoxScript, mOwn, mInputAccount, mLeftWidget1, mLeftWidget2, mLeftWidget3, mFound, mLabelAge,
	mLabelAccount1, mLabelAccount2, mFollow, OnSearchPlayerByUUIDClick, OnBackSearchClick, OnQRScanClick, OnCloseClick)
DESCRIBE(UIQRCodeBoxScriptSgl, Open)
DESCRIBE(UIQRScan, OnCloseClick)
DESCRIBE(UIQRScanSgl)

namespace {
const LobbyDoor codeDoor(61509, UIQRCodeBoxScriptSgl::Open);
}

void UIQRCodeBoxScriptSgl::Open()
{
	if (Ref<UIQRCodeBoxScript> window = UIWindowSgl::Open())
		window->Open();
}

void UIQRCodeBoxScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_CMD_PLAYERINFOREFRESH, Bind<&UIQRCodeBoxScript::HandlePlayerInfoRefreshEvent>(this));
}

void UIQRCodeBoxScript::Open()
{
	mOwn->Show(*OwnProfile());
	ShowState(enType);
}

void UIQRCodeBoxScript::ShowState(enState state)
{
	enType = state;
	mLeftWidget1->SetActive(state == enState_state1);
	mLeftWidget2->SetActive(state == enState_state2);
	mLeftWidget3->SetActive(state == enState_state3);
}

void UIQRCodeBoxScript::OnSearchPlayerByUUIDClick()
{
	mSearched = mInputAccount->Text();
	if (mSearched == OwnProfile()->mUUID || mSearched == PublicIdOf(*OwnProfile()))
		SampleTipsSgl::Open(TextOf(lobbyText::KEY_NO_FOCUS_ON_SELF));
	else
		PlayerSystem::SendQueryPlayerInfoRequest(mSearched);
}

void UIQRCodeBoxScript::HandlePlayerInfoRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event)
{
	if (mSearched.empty() || !event.IsAbout(mSearched))
		return;
	mLabelAccount1->SetText(mSearched);
	mLabelAccount2->SetText(mSearched);
	if (event.isSuccess != 0)
		return ShowState(enState_state3);
	const PlayInfoData &player = *event.mPlayerInfo;
	mFound->Show(player);
	mLabelAge->SetText(player.mAge > 0 ? Format(TextOf(peopleText::Age), player.mAge) : "");
	mFollow->Show(event.mPlayerInfo);
	ShowState(enState_state2);
}

void UIQRCodeBoxScript::OnQRScanClick()
{
	UIQRScanSgl::Open();
}

void UIQRCodeBoxScript::OnCloseClick()
{
	UIQRCodeBoxScriptSgl::PopHidden();
}

void UIQRScan::OnCloseClick()
{
	UIQRScanSgl::PopHidden();
}
