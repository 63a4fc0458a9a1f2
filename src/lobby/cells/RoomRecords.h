#pragma once

#include <string>

namespace GSProto {
struct RoomListItem;
struct RoomMember;
}

// What the lobby knows of battles that players open for each other, as the server tells it.

// How players fight in a battle, and so which rank counts there. Alone: each for himself, with his own rank. Two: two
// sides, with the ranks of teams. None: no rank counts.
enum class RoomSides { None, Alone, Two };
RoomSides SidesOf(int rule); // GSProto::RoomGameRule

// A row of the list of rooms.
struct BattleGameItem {
	BattleGameItem() = default;
	explicit BattleGameItem(const GSProto::RoomListItem &room);

	int mBattleID = 0;
	std::string mBattleName;
	int mBattleType = 0; // GSProto::RoomGameRule
	bool mIsLock = false;
	std::string mPassword;
	bool mIsInGame = false;
	int mLeftSecond = 0;
};

// EVENT_GLOBAL_OPENPASSAORLDINPUT: the player wants to enter a room that is locked.
struct EventArgs_FuncInfo {
	std::string mRoomPW;
	int mRoomID = 0;
};

// A place in a room, and who has taken it.
struct BattlePlayerItem {
	BattlePlayerItem() = default;
	// Copies a member, with the one of his ranks that counts in the player's own room (CurrentBattle.h).
	explicit BattlePlayerItem(const GSProto::RoomMember &member);

	int mIndex = 0;
	int mDuanweiID = 0; // rank
	std::string mName;
	int mScore = 0;    // cups
	bool mAdd = false; // taken
	bool mIsOwner = false;
	int mMemberID = 0;
	int mSide = 0;
};
