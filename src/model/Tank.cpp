#include "model/Tank.h"

#include "model/EquipSystem.h"

bool Tank::Create(const EntityCreateCtx &createCtx)
{
	mTankID = createCtx.mTankID;
	mTankLevel = createCtx.mTankLevel;
	return Entity::Create(createCtx);
}

std::vector<SubSystemType> Tank::GetSubSystemList() const
{
	return {SubSystemType::Of<EquipSystem>()};
}
