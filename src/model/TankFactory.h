#pragma once

#include "config/TableOwner.h"
#include "records/qv_hero.h"
#include "records/qv_text.h"

// The heroes, and all that makes them stronger.
class TankFactory : public TableOwner<TankFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::TankItem> &GetTankItem(int iID) const { return mTankItemDic.Find(iID); }
	const RecordRef<QVGame::TankSkinItem> &GetTankSkinItemByID(int iID) const { return mTankSkinItemDic.Find(iID); }
	const RecordRef<QVGame::QualityLvUpItem> &GetQualityLvUpItemByQuality(int quality) const
	{
		return mQualityLvUpDic.Find(quality);
	}
	// Somebody of the garden who has something to say.
	const RecordRef<QVGame::RoleItem> &GetRoleItem(int id) const { return mRoleDic.Find(id); }

private:
	ConfigTable<QVGame::Tank> mTankItemDic;
	ConfigTable<QVGame::TankType> mTankTypeItemDic;
	ConfigTable<QVGame::TankSkin> mTankSkinItemDic;
	ConfigTable<QVGame::TankShell> mTankShellItemDic;
	ConfigTable<QVGame::PropUpgrade> mPropUpgradeItemDic;
	ConfigTable<QVGame::PropLvUp, &QVGame::PropLvUpItem::mOrderID> mPropLvUpItemDic;
	ConfigTable<QVGame::Cuplevel, &QVGame::CuplevelItem::mCupLevel> mCupLevelItemDic;
	ConfigTable<QVGame::PropertyWord> mPropertyWordItemDic;
	ConfigTable<QVGame::AttackDefensiveDescriptionTable, &QVGame::AttackDefensiveDescriptionTableItem::mADID>
		mAttackDefensiveDescriptionTableItemDic;
	ConfigTable<QVGame::QualityLvUp> mQualityLvUpDic;
	ConfigTable<QVGame::SkinLvup> mSkinLvUpDic;
	ConfigTable<QVGame::SkinEquip> mSkinEquipItemDic;
	ConfigTable<QVGame::CrystalLattice> mCrystalLatticeDic;
	ConfigTable<QVGame::TalentLvup, &QVGame::TalentLvupItem::mID, &QVGame::TalentLvupItem::mHeroID> mTalentLvupDic;
	ConfigTable<QVGame::Role> mRoleDic;
};
