#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

// What a server tells most often in a battle, in a short form of its own instead of an SCMessage: where the tanks are,
// and what the bullets do. The board game has no battles and only listens politely. PBNetworkWrapper tells of them.

struct ReplicateItem {
	static constexpr int Size = 20; // bytes in the message

	std::int32_t entityHandle;
	float deltaTime;
	float posX;
	float posZ;
	std::int16_t rotation;
	std::int16_t shootRotation;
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
	static constexpr int Size = 36;

	std::int32_t bulletHandle;
	PBVector3 pos;
	float rotation;
	float speed;
	std::int32_t iSide;
	std::int32_t masterHandle; // of the tank that fired
	std::int32_t iBulletId;
};
struct BulletListMsg {
	std::vector<BulletBaseInfo> szBulletList;
};

struct BulletHitInfo {
	static constexpr int Size = 9;

	std::int32_t entityHandle;
	std::int32_t targetHandle;
	bool bHit;
};
struct BulletHitInfoMsg {
	std::vector<BulletHitInfo> dataList;
};

// Whether a frame's body is such a message, and telling the listeners of it. One that claims more than it holds is
// dropped whole.
bool IsBattleMessage(std::string_view body);
void ReadBattleMessage(std::string_view body);
