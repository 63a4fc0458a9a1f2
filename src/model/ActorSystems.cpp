// The systems that make up the player's data.

#include "model/Actor.h"
#include "model/BagSystem.h"
#include "model/FightTeamSystem.h"
#include "model/PVESystem.h"
#include "model/PlayerChat.h"
#include "model/PlayerSystem.h"
#include "model/ShopSystem.h"
#include "model/TankSystem.h"

std::vector<SubSystemType> Actor::GetSubSystemList() const
{
	return {SubSystemType::Of<TankSystem>(), SubSystemType::Of<ShopSystem>(), SubSystemType::Of<BagSystem>(),
		SubSystemType::Of<PlayerSystem>(), SubSystemType::Of<PlayerChat>(), SubSystemType::Of<FightTeamSystem>(),
		SubSystemType::Of<PVESystem>()};
}
