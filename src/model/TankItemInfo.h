#pragma once

#include "model/Entity.h"
#include "records/gs_shared.h"

#include <map>
#include <memory>
#include <string>

enum Type_Card { Type_Card_None = -1, Type_Card_Tank, Type_Card_Skill };

// What a hero is best at, from which his other properties follow.
enum Tuvo_Role_Tendency {
	Tuvo_Role_Tendency_Power = 1,
	Tuvo_Role_Tendency_Agile,
	Tuvo_Role_Tendency_Intelligence,
	Tuvo_Role_Tendency_All,
};

// A hero: what the server says of him, and what he can do by that. Properties are those of Tuvo_Role_Property.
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
	bool mIsGet = true; // owned, not only shown

	int iCurQuilty = 1;
	int iPropLevel = 1;
	int iCommonAttackLv = 1;
	int iSuperSkillLv = 1;
	bool mIsResonate = false; // fights as a hero of mResonateLevel
	int mResonateLevel = 0;
	int iHealthLv() const { return std::max({iPropLevel, iCommonAttackLv, iSuperSkillLv}); }
	int iFightLv() const { return mIsResonate ? mResonateLevel : iHealthLv(); }

	int iCurSkin = 0;
	int iCurShell = 0;
	std::vector<RecordRef<GSProto::stSkin>> mSkinList;
	std::vector<int> mShellList;
	std::vector<RecordRef<GSProto::stSprite>> mTuvoList; // workers who go with him
	int iTalentID = 0;
	int iHeroChip = 0;
	int iCapNum = 0; // cups won
	int iKillPlayerCount = 0;
	std::string strPlayerUUID;

	Properties mTuvo_Role_Property;
	Properties mTuvo_Role_AddProperty;   // from elsewhere
	std::shared_ptr<Entity> mTankEntity; // the hero himself, with what he wears

	// Computes one property. Those with lower numbers must be there already: first the three basic ones, then those
	// that follow from them, then the percentages. It may be called twice. A result of 0 or less leaves the old value.
	void CalculateProperty(int property);
	void AddTuvoRoleProperty(int property, int iPropertyValue) { mTuvo_Role_AddProperty[property] += iPropertyValue; }
	int GetTuvo_Role_Property(int property) const;
	int GetTuvo_Role_Tendency() const;
	// How much a property grows with each level, from a list by quality (from 1 on), and with each quality, from a list
	// by property. 0 where the list has no number.
	static int GetUpgrageValueByQuality(std::string_view strUpPropertyXml, int iQuality);
	static int GetAdvancedValue(std::string_view strAdvancedXml, int index);
	// What has changed, percentages aside.
	static Properties CompareRole_Property_List(const Properties &oldProperty, const Properties &newProperty);
	// Keeps only the three basic properties, from which others follow.
	static void Property_ListBaseFiltrate(Properties &properties);

	// What the player reads of a hero; empty when there is no such row.
	static std::string GetTuvo_Role_Race(int iTankID);
	static std::string GetTuvo_Role_TendencyDes(int iTankID);
	static std::string GetTuvo_Role_Job(int iTankID);
	static std::string GetTuvo_Role_Responsibility(int iTankID);
	std::string GetTuvo_Role_Race() const { return GetTuvo_Role_Race(mTankID); }
	std::string GetTuvo_Role_TendencyDes() const { return GetTuvo_Role_TendencyDes(mTankID); }
	std::string GetTuvo_Role_Job() const { return GetTuvo_Role_Job(mTankID); }
	std::string GetTuvo_Role_Responsibility() const { return GetTuvo_Role_Responsibility(mTankID); }
	std::string GetTuvo_Role_TendencyIcon() const;

	// Whether he can rise by the chips that he has, or the gold that the player has. Only the player's own heroes can.
	bool IsMaxLevel() const;
	bool IsHeroCanUpgradeForChip() const;
	bool IsHeroCanUpgradeForGold() const;
	// Whether the player should be told that the hero can rise: 1 until he was told once.
	int SkillUpRedType() const;
	// The chips that he has, and those that his next level costs.
	std::pair<int, int> UpskillInfo() const;

private:
	int ValueOf(int property) const;
};
