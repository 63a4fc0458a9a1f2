#pragma once

#include "config/TableOwner.h"
#include "records/qv_hero.h"
#include "records/qv_text.h"

#include <string>
#include <string_view>
#include <vector>

// The tables of the heroes, and of everything that makes them stronger.
class TankFactory : public TableOwner<TankFactory> {
public:
	void Initlize();

	// These return null when there is no such row.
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
	// Returns somebody of the garden who speaks to the player.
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
	int GetTankNum() const; // counts the heroes that are shown
	std::vector<RecordRef<QVGame::TankSkinItem>> GetTankSkinListByTankID(int iTankID) const;
	std::vector<RecordRef<QVGame::TankShellItem>> GetTankShellListByTankID(int iTankID) const;
	int GetTankSkillNum(int iTankID) const; // counts the skills besides the common one
	std::string GetADTypeSmallSpriteName(int tankId) const;

	// A hero's levels, each with the price of the next one. Each quality has its own levels.
	static constexpr int HighestLevel = 300;
	const RecordRef<QVGame::PropLvUpItem> &GetPropLvUpItemByLevel(int iLevel, int iQulity) const
	{
		return mPropLvUpItemDic.Find(iLevel + HighestLevel * (iQulity - 1));
	}
	// Returns the rows of all levels below this one.
	std::vector<RecordRef<QVGame::PropLvUpItem>> GetPropLvUpItemListByLevel(int iLevel, int iQulity) const;
	// Returns the highest level that a hero can reach before he needs a higher quality.
	int GetPropLvUpMaxLevelByQulity(int iTankId, int iQulity) const;

	// Levels by the cups that were won with a hero.
	const RecordRef<QVGame::CuplevelItem> &GetCupLevelItemByLevel(int iLevel) const;
	int GetCupLevelByCupNum(int iCupNum) const;

	// Returns whether the note of a map asks for a limited number of heroes on it. In spite of its name, creates
	// nothing.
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
