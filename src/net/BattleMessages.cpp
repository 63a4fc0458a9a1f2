#include "net/BattleMessages.h"

#include "engine/Log.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_message.h"

namespace {
constexpr std::string_view Marker = "\xff\xff\xff\xff";

// These are reused for every message, so that the lists need no new memory.
ReplicateMsg mReplicateMsg;
BulletListMsg mBulletListMsg;
BulletHitInfoMsg mBulletHitMsg;

template <class Message, class Item>
void TellEach(std::string_view bytes, Message &message, std::vector<Item> &list, Multicast<const Message &> &event)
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
	std::int32_t command = 0;
	body.remove_prefix(Marker.size());
	if (body.size() < sizeof command)
		return;
	binary::Take(body, command);
	switch (command) {
	case GSProto::CMD_REPLICATE_MOVE:
		return TellEach(body, mReplicateMsg, mReplicateMsg.szMoveList, PBNetworkWrapper::mReplicateEvent);
	case GSProto::CMD_BULLET_APPEAR:
		return TellEach(body, mBulletListMsg, mBulletListMsg.szBulletList, PBNetworkWrapper::mBulletAppearEvent);
	case GSProto::CMD_BULLET_MOVE:
		return TellEach(body, mBulletListMsg, mBulletListMsg.szBulletList, PBNetworkWrapper::mBulletMoveEvent);
	case GSProto::CMD_BULLET_DISAPPEAR:
		return TellEach(body, mBulletHitMsg, mBulletHitMsg.dataList, PBNetworkWrapper::mBulletDisappearEvent);
	}
}

std::string WriteBattleMessage(std::int32_t command, std::string_view list)
{
	std::string body(Marker);
	binary::Put(body, command);
	return body.append(list);
}
