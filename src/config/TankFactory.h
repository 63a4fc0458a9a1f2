#pragma once

#include "config/TableOwner.h"
#include "records/qv_hero.h"
#include "records/qv_text.h"

#include <string>
#include <string_view>
#include <vector>

// The heroes, and all that makes them stronger.
class TankFactory : public TableOwner<TankFactory> {
public:
	void Initlize();

	// None where there is no such row.
	const RecordRef<QVGame::TankItem> &GetTankItem(int iID) const { return mTankItemDic.Find(iID); }
	const RecordRef<QVGame::TankTypeItem> &GetTankTypeItem(int iID) const { return mTankTypeItemDic.Find(iID); }
	const RecordRef<QVGame::TankSkinItem> &GetTankSkinItemByID(int iID) const { return mTankSkinItemDic.Find(iID); }
	const RecordRef<QVGame::TankShellItem> &GetTankShellItemByID(int iID) const { return mTankShellItemDic.Find(iID); }
	const RecordRef<QVGame::PropUpgradeItem> &GetPropUpgradeItemByID(int iID) const
	{
		return mPropUpgradeItemDic.Find(iID);
	}
	const RecordRef<QVGame::PropertyWordItem> &GetPropertyWordByID(int iID) const
	{
		return mPropertyWordItemDic.Find(iID);
	}
	const RecordRef<QVGame::SkinEquipItem> &GetSkinEuqipItemByID(int iID) const { return mSkinEquipItemDic.Find(iID); }
	// Somebody of the garden who has something to say.
	const RecordRef<QVGame::RoleItem> &GetRoleItem(int id) const { return mRoleDic.Find(id); }
	const RecordRef<QVGame::CrystalLatticeItem> &GetCrystalLatticeItem(int id) const
	{
		return mCrystalLatticeDic.Find(id);
	}
	const RecordRef<QVGame::QualityLvUpItem> &GetQualityLvUpItemByQuality(int quality) const
	{
		return mQualityLvUpDic.Find(quality);
	}
	const RecordRef<QVGame::AttackDefensiveDescriptionTableItem> &GetAttackDefensiveByADID(int iID) const
	{
		return mAttackDefensiveDescriptionTableItemDic.Find(iID);
	}
	const RecordRef<QVGame::TalentLvupItem> &GetTalentLvupItemByHIDAndOID(int iOrderID, int iHeroID) const
	{
		return mTalentLvupDic.Find(iOrderID | iHeroID << 8);
	}
	const RecordRef<QVGame::SkinLvupItem> &GetSkinLvupItemByQuiltyAndLevel(
		int iQuilty, int iLevel, int iTendency) const;

	const std::vector<RecordRef<QVGame::TankItem>> &GetTankItemList() const { return mTankItemDic.Rows(); }
	int GetTankNum() const; // of those that are shown
	std::vector<RecordRef<QVGame::TankSkinItem>> GetTankSkinListByTankID(int iTankID) const;
	std::vector<RecordRef<QVGame::TankShellItem>> GetTankShellListByTankID(int iTankID) const;
	int GetTankSkillNum(int iTankID) const; // besides the common one
	std::string GetADTypeSmallSpriteName(int tankId) const;

	// What the next level costs. Each quality has levels of its own.
	static constexpr int HighestLevel = 300;
	const RecordRef<QVGame::PropLvUpItem> &GetPropLvUpItemByLevel(int iLevel, int iQulity) const
	{
		return mPropLvUpItemDic.Find(iLevel + HighestLevel * (iQulity - 1));
	}
	// All levels below this one.
	std::vector<RecordRef<QVGame::PropLvUpItem>> GetPropLvUpItemListByLevel(int iLevel, int iQulity) const;
	// How far a hero can go before he needs a higher quality.
	int GetPropLvUpMaxLevelByQulity(int iTankId, int iQulity) const;

	// Cups won with a hero make up a level.
	const RecordRef<QVGame::CuplevelItem> &GetCupLevelItemByLevel(int iLevel) const;
	int GetCupLevelByCupNum(int iCupNum) const;

	// Whether the note of a map asks for a limited number of heroes on it. In spite of the name, no figure is created.
	static bool InstantiateTankByStr(std::string_view strInfo);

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
