#include "net/BattleMessages.h"

#include "engine/Log.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_message.h"

#include <cstring>

namespace {
constexpr std::string_view Marker = "\xff\xff\xff\xff";

// Kept from message to message, so that their lists need no new memory.
ReplicateMsg mReplicateMsg;
BulletListMsg mBulletListMsg;
BulletHitInfoMsg mBulletHitMsg;

template <class Number>
Number Take(std::string_view &bytes)
{
	Number number;
	std::memcpy(&number, bytes.data(), sizeof number);
	bytes.remove_prefix(sizeof number);
	return number;
}

template <class... Numbers>
void Take(std::string_view &bytes, Numbers &...numbers)
{
	((numbers = Take<Numbers>(bytes)), ...);
}

void Read(std::string_view &bytes, ReplicateItem &item)
{
	Take(bytes, item.entityHandle, item.deltaTime, item.posX, item.posZ, item.rotation, item.shootRotation);
}

void Read(std::string_view &bytes, BulletBaseInfo &item)
{
	Take(bytes, item.bulletHandle, item.pos.x, item.pos.y, item.pos.z, item.rotation, item.speed);
	Take(bytes, item.iSide, item.masterHandle, item.iBulletId);
}

void Read(std::string_view &bytes, BulletHitInfo &item)
{
	std::uint8_t isHit;
	Take(bytes, item.entityHandle, item.targetHandle, isHit);
	item.bHit = isHit != 0;
}

template <class Item>
bool ReadList(std::string_view bytes, std::vector<Item> &list)
{
	if (bytes.size() < sizeof(std::int32_t))
		return false;
	std::int32_t count = Take<std::int32_t>(bytes);
	if (count > int(bytes.size()) / Item::Size)
		return false;
	list.resize(std::max(count, 0));
	for (Item &item : list)
		Read(bytes, item);
	return true;
}

template <class Message, class Item>
void Tell(std::string_view bytes, Message &message, std::vector<Item> &list, Multicast<const Message &> &event)
{
	if (ReadList(bytes, list))
		event.Raise(message);
	else
		LogError("a battle message claims more than it holds and is dropped");
}
}

bool IsBattleMessage(std::string_view body)
{
	return body.starts_with(Marker);
}

void ReadBattleMessage(std::string_view body)
{
	body.remove_prefix(Marker.size());
	if (body.size() < sizeof(std::int32_t))
		return;
	switch (Take<std::int32_t>(body)) {
	case GSProto::CMD_REPLICATE_MOVE:
		return Tell(body, mReplicateMsg, mReplicateMsg.szMoveList, PBNetworkWrapper::mReplicateEvent);
	case GSProto::CMD_BULLET_APPEAR:
		return Tell(body, mBulletListMsg, mBulletListMsg.szBulletList, PBNetworkWrapper::mBulletAppearEvent);
	case GSProto::CMD_BULLET_MOVE:
		return Tell(body, mBulletListMsg, mBulletListMsg.szBulletList, PBNetworkWrapper::mBulletMoveEvent);
	case GSProto::CMD_BULLET_DISAPPEAR:
		return Tell(body, mBulletHitMsg, mBulletHitMsg.dataList, PBNetworkWrapper::mBulletDisappearEvent);
	}
}
