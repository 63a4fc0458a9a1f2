#include "lobby/UIPlayerShareScript.h"

#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Device.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTexts.h"
#include "lobby/UIShareMessageScript.h"
#include "login/StartDocument.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "social/PublicId.h"
#include "ui/MessageBoxData.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(UIPlayerShareScript, mLabelMyLinks, mTodayGet, mTatolGet, OnEditBtn, OnPlayerShareBtn, OnCloseEvent)
DESCRIBE(UIPlayerShareSgl, Open)

namespace {
const LobbyDoor shareDoor(61505, UIPlayerShareSgl::Open);
}

void UIPlayerShareSgl::Open()
{
	const auto &document = *startDocument::accepted;
	if (document && document->IsShareDisabled())
		return SampleTipsSgl::Open(TextOf(lobbyText::KEY_FUNC_NOOPEN));
	if (Ref<UIPlayerShareScript> window = UIWindowSgl::Open())
		window->Open();
}

void UIPlayerShareScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_CMD_QUERY_ASSETS, Bind<&UIPlayerShareScript::HandleQueryAssetsEvent>(this));
	CallEvery<&UIPlayerShareScript::SendAssetsQurey>(0, 5);
}

void UIPlayerShareScript::Open()
{
	mStrEditContext = TextOf(lobbyText::KEY_PLAYERSHARE_DEFAULTSHAREDES);
	SetDisPlay();
}

void UIPlayerShareScript::SetDisPlay()
{
	const std::string pattern = startDocument::ShareUrl();
	if (const RecordRef<PlayInfoData> own = OwnProfile(); own && !pattern.empty())
		mLabelMyLinks->SetText(Format(pattern, PublicIdOf(*own), own->mName));
}

void UIPlayerShareScript::SendAssetsQurey()
{
	if (OwnPlayer::Get())
		TankSystem::SendQueryAssetsRequest();
}

void UIPlayerShareScript::HandleQueryAssetsEvent(const EventArgs_QueryAssetsInfo &event)
{
	if (!event.data->assets)
		return;
	const auto &earned = event.data->assets->shareAwardKeke;
	mTodayGet->SetText(ToText(earned ? earned->iDayGetVal : 0));
	mTatolGet->SetText(ToText(earned ? earned->iHisGetVal : 0));
}

void UIPlayerShareScript::OnEditBtn()
{
	UIShareMessageSgl::Open(Bind<&UIPlayerShareScript::HandleShareMessageEvent>(this), mStrEditContext);
}

void UIPlayerShareScript::HandleShareMessageEvent(enClickType enType, const std::string &strInput)
{
	if (enType == enClickType::enType_YES) {
		mStrEditContext = strInput;
		SampleTipsSgl::Open(TextOf(lobbyText::KEY_PLAYERSHARE_NOSAVETIP));
	}
	UIShareMessageSgl::PopHidden();
}

// A desktop has no apps to share the link with, so it is copied to the clipboard.
void UIPlayerShareScript::OnPlayerShareBtn()
{
	if (startDocument::ShareUrl().empty())
		return SampleTipsSgl::Open(TextOf(lobbyText::NoSuchService));
	ThisDevice().SetClipboard(mStrEditContext + " " + mLabelMyLinks->Text());
	SampleTipsSgl::Open(TextOf(lobbyText::Copied));
	SendDayTaskShare();
}

void UIPlayerShareScript::SendDayTaskShare()
{
	SendRequest(GSProto::CMD_DAY_TASK_SHARE);
}

void UIPlayerShareScript::OnCloseEvent()
{
	UIPlayerShareSgl::PopHidden();
}
