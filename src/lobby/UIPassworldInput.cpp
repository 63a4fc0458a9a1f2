#include "lobby/UIPassworldInput.h"

#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "lobby/BattleTexts.h"
#include "lobby/Lobby.h"
#include "lobby/cells/RoomRecords.h"
#include "net/Request.h"
#include "records/gs_battle_room.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(UIPassworldInput, mValue, ProccssKeyPadEvent, OnKeyPadDelEvent, OnKeyPadBackEvent, OnKeyPadUnLockEvent)
DESCRIBE(UIPassworldInputSgl)
DESCRIBE(LockedRoomDoor)

namespace {
void AskForPassword(int room)
{
	UIPassworldInputSgl::Open([room](const std::string &typed) {
		// A password that is too long for a number is sent as -1, and the server refuses it like any wrong one.
		SendRequest(GSProto::CMD_JOIN_ROOM, &GSProto::CSMessage::joinRoom,
			{.iRoomID = room, .iPassWD = TryReadInt(typed).value_or(-1)});
	});
}

const LobbyDoor passwordDoor(61722, [] { AskForPassword(1); });
}

void UIPassworldInputSgl::Open(UIPassworldInput::Confirm c)
{
	if (const Ref<UIPassworldInput> window = UIWindowSgl::Open())
		window->Open(std::move(c));
}

void UIPassworldInput::Open(Confirm c)
{
	confirm = std::move(c);
	passwd.clear();
	RefreshUI();
}

void UIPassworldInput::ProccssKeyPadEvent(const std::string &iValue)
{
	if (iValue.size() == 1 && iValue[0] >= '0' && iValue[0] <= '9')
		passwd += iValue;
	RefreshUI();
}

void UIPassworldInput::OnKeyPadDelEvent()
{
	if (!passwd.empty())
		passwd.pop_back();
	RefreshUI();
}

void UIPassworldInput::RefreshUI()
{
	mValue->SetText(std::string(passwd.size(), '*'));
}

void UIPassworldInput::OnKeyPadBackEvent()
{
	UIPassworldInputSgl::PopHidden();
}

void UIPassworldInput::OnKeyPadUnLockEvent()
{
	if (passwd.empty())
		return SampleTipsSgl::Open(TextOf(battleText::KEY_PASSWD_NULLNOTICE));
	if (!confirm)
		return LogWarning("没有回调"); // no callback
	confirm(passwd);
	UIPassworldInputSgl::PopHidden();
}

void LockedRoomDoor::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_OPENPASSAORLDINPUT, Bind<&LockedRoomDoor::HandlePasswordEvent>(this));
}

void LockedRoomDoor::HandlePasswordEvent(const EventArgs_FuncInfo &room)
{
	AskForPassword(room.mRoomID);
}
