#include "lobby/UIGameList.h"

#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Label.h"
#include "lobby/LobbyTexts.h"
#include "net/Request.h"
#include "records/gs_battle_room.h"
#include "ui/LocLabelScript.h"

DESCRIBE(UIGameListItem, mBattleID, mBattleName, mBattleType, mLockObj, OnEnterBattle)
DESCRIBE(UIGameList, mItem, mContainer, mDisplay)

namespace {
// The text that names a rule; 0 for rules that have no name.
int NameOfRule(int rule)
{
	switch (rule) {
	case GSProto::enRoomGameRule_Misc:
		return lobbyText::KEY_FUNC_CREATEGAME_TYPE_1;
	case GSProto::enRoomGameRule_OnePKOne:
		return lobbyText::KEY_FUNC_CREATEGAME_TYPE_2;
	case GSProto::enRoomGameRule_Survive:
	case GSProto::enRoomGameRule_StarFight:
		return 0;
	default:
		return rule >= 0 && rule <= GSProto::enRoomGameRule_Commander ? lobbyText::KEY_FUNC_CREATEGAME_TYPE_0 : 0;
	}
}
}

void UIGameListItem::SetDisplay(const BattleGameItem &room)
{
	mBattleGameItem = room;
	mBattleID->SetText(ToText(room.mBattleID));
	mBattleName->SetText(room.mBattleName);
	const int rule = NameOfRule(room.mBattleType);
	mBattleType->Say(rule);
	mLockObj->SetActive(room.mIsLock);
}

// For a locked room, the password is asked for first.
void UIGameListItem::OnEnterBattle()
{
	if (mBattleGameItem.mIsLock)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_GLOBAL_OPENPASSAORLDINPUT, EventArgs_FuncInfo{mBattleGameItem.mPassword, mBattleGameItem.mBattleID});
	else
		SendRequest(GSProto::CMD_JOIN_ROOM, &GSProto::CSMessage::joinRoom, {.iRoomID = mBattleGameItem.mBattleID});
}

// The home server has no rooms, so the lobby shows two examples.
void UIGameList::OnStart()
{
	BattleGameItem open, locked;
	open.mBattleID = 1;
	open.mBattleName = "Mia";
	locked.mBattleID = 2;
	locked.mBattleName = "Oskar";
	locked.mBattleType = GSProto::enRoomGameRule_OnePKOne;
	locked.mIsLock = true;
	SetDisplay({open, locked});
}

void UIGameList::SetDisplay(const std::vector<BattleGameItem> &rooms)
{
	for (std::size_t i = 0; i < mDisplay.size(); i++)
		mDisplay[i]->SetActive(i >= rooms.size());
	mBattleGameItemList = rooms;
	Reset();
	SetData();
}

void UIGameList::Reset()
{
	for (const Ref<Object> &row : mContainer->Children())
		DestroyNow(row);
}

void UIGameList::SetData()
{
	float y = 0;
	for (const BattleGameItem &room : mBattleGameItemList) {
		const Ref<Object> row = AddChild(*mContainer, mItem);
		row->SetActive(true);
		row->SetLocalPosition({0, y, 0});
		row->Get<UIGameListItem>()->SetDisplay(room);
		y -= UIGameListItem::GetHeight();
	}
}
