#include "model/TankFactory.h"

void TankFactory::Initlize()
{
	LoadTables(mTankItemDic, mTankTypeItemDic, mTankSkinItemDic, mTankShellItemDic, mPropUpgradeItemDic,
		mPropLvUpItemDic, mCupLevelItemDic, mPropertyWordItemDic, mAttackDefensiveDescriptionTableItemDic,
		mQualityLvUpDic, mSkinLvUpDic, mSkinEquipItemDic, mCrystalLatticeDic, mTalentLvupDic, mRoleDic);
}
