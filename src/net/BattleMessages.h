#pragma once

#include "net/BinaryList.h"

// The most frequent messages of a battle: where the tanks are, and what the bullets do. They have a short form of their
// own instead of an SCMessage. The board game has no battles, and reads them without using them. PBNetworkWrapper
// passes them to its listeners.

struct ReplicateItem {
	std::int32_t entityHandle;
	float deltaTime;
	float posX;
	float posZ;
	std::int16_t rotation;
	std::int16_t shootRotation;

	static auto Fields(auto &item)
	{
		return std::tie(item.entityHandle, item.deltaTime, item.posX, item.posZ, item.rotation, item.shootRotation);
	}
};
struct ReplicateMsg {
	std::vector<ReplicateItem> szMoveList;
};

struct PBVector3 {
	float x;
	float y;
	float z;
};
struct BulletBaseInfo {
	std::int32_t bulletHandle;
	PBVector3 pos;
	float rotation;
	float speed;
	std::int32_t iSide;
	std::int32_t masterHandle; // the tank that fired
	std::int32_t iBulletId;

	static auto Fields(auto &item)
	{
		return std::tie(item.bulletHandle, item.pos.x, item.pos.y, item.pos.z, item.rotation, item.speed, item.iSide,
			item.masterHandle, item.iBulletId);
	}
};
struct BulletListMsg {
	std::vector<BulletBaseInfo> szBulletList;
};

struct BulletHitInfo {
	std::int32_t entityHandle;
	std::int32_t targetHandle;
	bool bHit;

	static auto Fields(auto &item) { return std::tie(item.entityHandle, item.targetHandle, item.bHit); }
};
struct BulletHitInfoMsg {
	std::vector<BulletHitInfo> dataList;
};

// What a client reports about the player's own tank. This game never sends it.
struct ShotMoveSave {
	float timeStamp;
	std::int32_t resultX;
	std::int32_t resultZ;
	std::int32_t rotation;
	bool bMove;
	bool bFire;
	std::int32_t shootRotation;

	static auto Fields(auto &item)
	{
		return std::tie(
			item.timeStamp, item.resultX, item.resultZ, item.rotation, item.bMove, item.bFire, item.shootRotation);
	}
};

// A command, followed by a list of one of these structs. This game never sends one.
template <class Item>
struct MessageList {
	std::int32_t m_iCmd = 0;
	std::vector<Item> m_dataList;

	std::string Write() const
	{
		std::string bytes;
		binary::Put(bytes, m_iCmd);
		return bytes + WriteList(m_dataList);
	}
	// Returns false, and changes nothing, when the bytes are fewer than the list's length requires.
	bool Read(std::string_view bytes)
	{
		std::int32_t command = 0;
		if (bytes.size() < sizeof command)
			return false;
		binary::Take(bytes, command);
		if (!ReadList(bytes, m_dataList))
			return false;
		m_iCmd = command;
		return true;
	}
};

// IsBattleMessage returns whether a frame's body is such a message. ReadBattleMessage passes it to the listeners, and
// drops it when it is shorter than its list requires.
bool IsBattleMessage(std::string_view body);
void ReadBattleMessage(std::string_view body);
// Returns the body for a command (GSProto::GAMECMD) and its list, as WriteList returns it.
std::string WriteBattleMessage(std::int32_t command, std::string_view list);
