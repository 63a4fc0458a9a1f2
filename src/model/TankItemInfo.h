#pragma once

#include "model/Entity.h"
#include "records/gs_shared.h"

#include <map>
#include <memory>
#include <string>

enum Type_Card { Type_Card_None = -1, Type_Card_Tank, Type_Card_Skill };

// The basic property in which a hero is best, and from which his other properties follow.
enum Tuvo_Role_Tendency {
	Tuvo_Role_Tendency_Power = 1,
	Tuvo_Role_Tendency_Agile,
	Tuvo_Role_Tendency_Intelligence,
	Tuvo_Role_Tendency_All,
};

// A hero: the server's data, and the properties (Tuvo_Role_Property) that are computed from it.
struct TankItemInfo {
	using Properties = std::map<int, int>;

	int mTankID = 0;   // his row in the table "Tank"
	int mTankUUID = 0; // mTankID in the low 16 bits, and above them his place among the player's heroes
	std::string mName;
	std::string mIcon;
	int mOwnCount = 0;
	int mEnergyPoint = 0;
	int iHeroPos = 1; // where he stands in a fight
	Type_Card mTag = Type_Card_Tank;
	bool mIsGet = true; // whether the player owns the hero

	int iCurQuilty = 1;
	int iPropLevel = 1;
	int iCommonAttackLv = 1;
	int iSuperSkillLv = 1;
	bool mIsResonate = false; // whether the hero fights with mResonateLevel instead of his own level
	int mResonateLevel = 0;
	int iHealthLv() const { return std::max({iPropLevel, iCommonAttackLv, iSuperSkillLv}); }
	int iFightLv() const { return mIsResonate ? mResonateLevel : iHealthLv(); }

	int iCurSkin = 0;
	int iCurShell = 0;
	std::vector<RecordRef<GSProto::stSkin>> mSkinList;
	std::vector<int> mShellList;
	std::vector<RecordRef<GSProto::stSprite>> mTuvoList; // the workers who belong to him
	int iTalentID = 0;
	int iHeroChip = 0;
	int iCapNum = 0; // cups won
	int iKillPlayerCount = 0;
	std::string strPlayerUUID;

	Properties mTuvo_Role_Property;
	Properties mTuvo_Role_AddProperty;   // added to the computed values, for opponents that the game plays
	std::shared_ptr<Entity> mTankEntity; // the hero as an entity, with what he wears

	// Computes one property; a percentage also raises the property to which it belongs. Properties with lower numbers
	// must be computed before: first the three basic ones, then those that follow from them, then the percentages. A
	// result of 0 or less leaves the old value.
	void CalculateProperty(int property);
	void AddTuvoRoleProperty(int property, int iPropertyValue) { mTuvo_Role_AddProperty[property] += iPropertyValue; }
	int GetTuvo_Role_Property(int property) const;
	int GetTuvo_Role_Tendency() const;
	// Return how much a property grows with each level, from a list by quality (from 1), and with each quality, from a
	// list by property. 0 where the list has no number.
	static int GetUpgrageValueByQuality(std::string_view strUpPropertyXml, int iQuality);
	static int GetAdvancedValue(std::string_view strAdvancedXml, int index);
	// Returns the changes of all properties except the percentages.
	static Properties CompareRole_Property_List(const Properties &oldProperty, const Properties &newProperty);
	// Keeps only the three basic properties, from which others follow.
	static void Property_ListBaseFiltrate(Properties &properties);

	// These return texts about a hero for the player; empty when there is no such row.
	static std::string GetTuvo_Role_Race(int iTankID);
	static std::string GetTuvo_Role_TendencyDes(int iTankID);
	static std::string GetTuvo_Role_Job(int iTankID);
	static std::string GetTuvo_Role_Responsibility(int iTankID);
	std::string GetTuvo_Role_Race() const { return GetTuvo_Role_Race(mTankID); }
	std::string GetTuvo_Role_TendencyDes() const { return GetTuvo_Role_TendencyDes(mTankID); }
	std::string GetTuvo_Role_Job() const { return GetTuvo_Role_Job(mTankID); }
	std::string GetTuvo_Role_Responsibility() const { return GetTuvo_Role_Responsibility(mTankID); }
	std::string GetTuvo_Role_TendencyIcon() const;

	// Return whether he has reached the highest level, and whether he can be raised with his chips, or with the
	// player's gold. Only the player's own heroes can be raised.
	bool IsMaxLevel() const;
	bool IsHeroCanUpgradeForChip() const;
	bool IsHeroCanUpgradeForGold() const;
	// Returns 1 when he can be raised, until the player was told so once; otherwise 0.
	int SkillUpRedType() const;
	// Returns the chips that he has, and those that his next level costs.
	std::pair<int, int> UpskillInfo() const;

private:
	int ValueOf(int property) const;
};
