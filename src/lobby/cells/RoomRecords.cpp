#include "lobby/cells/RoomRecords.h"

#include "engine/Text.h"
#include "login/CurrentBattle.h"
#include "records/gs_battle_room.h"
#include "records/gs_shared.h"

RoomSides SidesOf(int rule)
{
	switch (rule) {
	case GSProto::enRoomGameRule_Misc:
	case GSProto::enRoomGameRule_OnePKOne:
	case GSProto::enRoomGameRule_Survive:
	case GSProto::enRoomGameRule_StarFight:
	case GSProto::enRoomGameRule_BossFight:
		return RoomSides::Alone;
	case GSProto::enRoomGameRule_Team:
	case GSProto::enRoomGameRule_Championship:
	case GSProto::enRoomGameRule_Defense:
	case GSProto::enRoomGameRule_Soccer:
	case GSProto::enRoomGameRule_DIYChampionship:
	case GSProto::enRoomGameRule_Commander:
		return RoomSides::Two;
	default:
		return RoomSides::None;
	}
}

BattleGameItem::BattleGameItem(const GSProto::RoomListItem &room)
	: mBattleID(room.iRoomID), mBattleName(room.strRoomName), mBattleType(room.iRule), mIsLock(room.bRequirePassWD),
	  mPassword(ToText(room.iPassWD)), mIsInGame(room.bInGame), mLeftSecond(room.iLeftSecond)
{
}

BattlePlayerItem::BattlePlayerItem(const GSProto::RoomMember &member)
	: mName(member.strName), mIsOwner(member.bOwner), mMemberID(member.iMemberID), mSide(member.iSide)
{
	if (!member.segmentInfo)
		return;
	mScore = member.segmentInfo->iCup;
	const RoomSides sides = SidesOf(currentBattle->rule);
	if (sides == RoomSides::Alone)
		mDuanweiID = member.segmentInfo->iSegment;
	else if (sides == RoomSides::Two)
		mDuanweiID = member.segmentInfo->iTeamSegment;
}
