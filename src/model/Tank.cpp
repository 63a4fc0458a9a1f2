#include "model/Tank.h"

#include "config/TankFactory.h"
#include "core/AssetBundleMgr.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "model/EntityManager.h"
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

Owned<Tank> EntityManager::CreateTank(EntityCreateCtx ctx, bool bAutoCreateGameObj)
{
	const auto &row = TankFactory::GetInstance().GetTankItem(ctx.mTankID);
	if (!row)
		return nullptr;
	const auto &looks = TankFactory::GetInstance().GetTankSkinItemByID(row->mTankDefaultSkinID);
	if (looks && bAutoCreateGameObj) {
		Destroy(ctx.mBindObj);
		ctx.mBindObj = AssetBundleMgr::GetAssetObject(BundleKind::BattleTank, looks->mArtName).Template();
		if (!ctx.mBindObj)
			// the hero has no picture of that name
			LogError(Format("坦克ID : {0} 不存在资源名为:{1}的坦克!!!", row->mID, looks->mArtName));
	}
	return CreateEntityCommon<Tank>(ctx);
}
