#pragma once

#include "engine/Record.h"
#include "model/Entity.h"
#include "model/PlayInfoData.h"
#include "model/TankItemInfo.h"
#include "records/gs_economy.h"
#include "records/gs_shared.h"

#include <functional>

struct ServerAnswer;
struct ShopItemInfo;
namespace GSProto {
struct CMD_CHANGE_TANK_IN_BATTLE_SC;
struct CMD_FILL_BULLET_SC;
struct CMD_NOTIFY_TANKUNLOCK_SC;
struct CMD_QUERY_TOKENCHEST_SC;
struct CMD_SAVE_COMMANDER_TANK_SC;
struct CMD_SELECT_TANK_SC;
struct CMD_TANK_DEMOTE_SC;
struct CMD_TANK_RESONATE_SC;
struct CMD_TANK_SENIOR_UPGRADE_SC;
struct stEquipment;
struct stSeniorTankUpgrade;
}

// The argument of EVENT_GLOBAL_CMD_SELECTTANKCHANGE.
struct EventArgs_SelectTankChange {
	int TankId;
};
// The argument of EVENT_GLOBAL_CMD_QUERY_ASSETS.
struct EventArgs_QueryAssetsInfo {
	RecordRef<GSProto::CMD_QUERY_ASSETS_SC> data;
};

// What the heroes' windows show, and the room whose password is typed. So far, no window uses these.
struct UIMyTankDATA {
	int mCurTank = 0;
	std::vector<RecordRef<ShopItemInfo>> mEquipItemInfoList;
	std::vector<RecordRef<TankItemInfo>> mTankItemInfoList;
};
struct UIPassworldData {
	int mRoomID = 0;
	std::string mValue;
};

// The first of the player's systems. It applies the account, the server's record of everything that the player holds,
// whichever answer brings it; and it keeps the heroes.
class TankSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;
	void Release() override;

	// Asks the server for the current account. The answer updates everything.
	static void SendQueryAssetsRequest();
	// Applies an account. Does nothing without one, and before the first login.
	static void RefreshTankSystem(const RecordRef<GSProto::AccountAssets> &assets);

	int GetCurrentTankID() const { return mCurrentTankID; }
	int GetOnBattleTankID() const { return mOnBattleTankID; }
	void SetCurrentTankID(int id) { mCurrentTankID = mOnBattleTankID = id; }
	// An id of 0 or less selects the current hero.
	void SetOnBattleTankID(int id) { mOnBattleTankID = id > 0 ? id : mCurrentTankID; }
	Ref<Entity> GetOnBattleTank() const { return GetTankEntity(mOnBattleTankID); }

	using Heroes = std::vector<RecordRef<TankItemInfo>>;
	Heroes mTankItemInfoList; // the heroes; so far no player has any
	// Returns all heroes of the player, or those at one position, the strongest first.
	Heroes GetHaveTankItemInfoList(int position = -1) const;
	// Returns the heroes of the player and those of the tables: first those whom he has, then those whom he could have
	// now, then the rest. -1 stands for every kind of card (Type_Card), or every position.
	Heroes GetTankItemInfoList(int type, int rolePosType) const;
	// Returns a hero by his unique number; null when the player has no such hero.
	RecordRef<TankItemInfo> GetTankItemInfo(int iTankeUUID) const;
	static RecordRef<TankItemInfo> GetTankItemInfoByUUID(int iUUID);
	Ref<Entity> GetTankEntity(int iTankUUID) const;
	std::vector<Ref<Entity>> GetTankEntity() const; // returns the entities of all heroes
	const TankItemInfo::Properties *GetTankPropertyDicByUUID(int iUUID) const;
	// Returns a hero by his id in the tables, even when the player does not have him.
	RecordRef<TankItemInfo> GetTankItemInfoTotal(int iTankeID) const;
	int GetTankIsCanUp() const; // whether to show that one of the heroes can be raised
	// Returns the five strongest heroes. If the player has fewer, the list is filled up with heroes whose ids are 0.
	Heroes GetBestHeroList() const;
	int GetTankCardNum() const; // how many heroes the player has, and how many different ones
	int GetDTankCardNum() const;
	int GetTankItemCount(int iTankeID) const;
	int GetSameTankCount(int iTankeID) const { return GetTankItemCount(iTankeID) > 0; } // 1 or 0
	enum class SkinState { Owned, Worn, NoHero, Missing };
	SkinState GetTankSkinState(int iTankSkinID) const;
	SkinState GetTankShellState(int iTankShellID) const;
	static constexpr bool isStrongerTuvo(int) { return false; } // no worker is better than another for a hero
	// Returns the workers of the hero's people whom he could take along, except iNowWearTuvoUUID, who belongs to him
	// now. Workers of other heroes come first.
	std::vector<int> GetCanWearTuvoList(int iTankUUID, int iNowWearTuvoUUID) const;
	// Returns the last hero who is only in the new list; 0 when there is none, or when the old list is empty.
	static int AddTankCheck(const Heroes &oldTankList, const Heroes &newTankList);

	// The heroes who go into a fight together, for each kind of fight (GSProto::enSaveCommanderType). An empty place
	// holds a hero whose id is 0.
	using FightArmy = Heroes;
	const FightArmy &SetFightArmyInfoList(int type, const std::vector<RecordRef<GSProto::TankInfoCommander>> &heroes);
	// Returns the nine heroes that were chosen last on this device.
	static std::vector<RecordRef<GSProto::TankInfoCommander>> LoadSelectHero();

	using ServerHeroes = std::vector<RecordRef<GSProto::TankInfo>>;
	using HeroOrder = std::function<bool(const RecordRef<TankItemInfo> &, const RecordRef<TankItemInfo> &)>;
	// Create heroes from the server's data.
	static RecordRef<TankItemInfo> GetTankItemInfoByHeroInfo(
		const GSProto::TankInfo &tankInfo, int index, const std::string &strPlayerUUID, int iResonateLevel);
	// Without an order, the strongest come first.
	static Heroes GetTankItemInfoListByHeroInfo(const ServerHeroes &szTankList, const HeroOrder &strategy,
		const std::string &strPlayerUUID, const std::vector<RecordRef<GSProto::TankInfoResonate>> &szResonateList);
	// Returns the level of heroes that resonate: that of the fifth best hero, or of the last one when there are fewer.
	// Returns -1 for an empty list.
	static int GetRoleResonateLevel(ServerHeroes tankInfoList);
	static std::shared_ptr<Entity> CreateEntityFromNetMsg(const GSProto::TankInfo &tankInfo, int iUUID);
	void SetGuideTankInfo(int iTankID); // adds the hero that the tutorial gives

	// Requests to the server. OnMyTankRecvPackage gets the answers, and raises the events of HeroEvents.h.
	static void SendSelectTankSkinAndShellRequest(int iTankID, int iSkinID, int iShellID);
	static void SendEquipTankRequest(int iTankID, int iNewID, int iOldID);
	static void SendFillBulletRequest(int iTankID);
	static void SendRoomSelectTankRequest(int iTankID);
	static void SenKickRoomMemberRequest(int memberId);
	static void SendPropUpgradeRequest(int iTankID, int iTankUUID, int iUpgradeType);
	static void SendSaveTankReq(const std::vector<RecordRef<GSProto::TankInfoCommander>> &heroes, int type);
	static void SendChangeTankInBattleRequest(int iTankID);
	static void SendSuperSkillState(int state);
	static void SendEquipUpgrade(
		int iEquipUUID, int iTankUUID, const std::vector<RecordRef<GSProto::stEquipment>> &lstEquip);
	static void SendHeroQualityUpgrade(const std::vector<RecordRef<GSProto::stSeniorTankUpgrade>> &data);
	// Returns the argument of SendHeroQualityUpgrade: the first hero of each group rises, and the others are used up
	// for that.
	static std::vector<RecordRef<GSProto::stSeniorTankUpgrade>> GetTankItemInfoByUUID(
		const std::vector<Heroes> &groups);
	static void SendHeroReset(int tankUUID);
	static void SendHeroResonate(int iType, int iTankUUID, int iResonateIndex);
	static void SendSkinLevelUpgrade(int iTankUUID, int iSkinID);
	static void SendTalentUpgrade(int iTankUUID, int iTalentID);

	// Callbacks for timers (EventTime). The first says that an activity has ended, for a timer named "activity_3"; the
	// second asks for the current account.
	static void ActivityFinish(const std::string &id, double data);
	static void RefreshAssets(const std::string &id, double time);

	RecordRef<GSProto::AccountSegment> mRepeatAccountData; // the progress of another garden of the player
	RecordRef<PlayInfoData> mPlayInfoData;                 // the profile that the player looks at
	RecordRef<TankItemInfo> mMyTankUpgradeData;            // the hero who is being raised
	UIMyTankDATA mUIMyTankData;
	UIPassworldData mPassworldData;
	bool mQueueStatus = false;

private:
	static const ServerAnswer answers[];

	void OnMyTankRecvPackage(const GSProto::SCMessage &message);
	void OnQueryAssets(const RecordRef<GSProto::CMD_QUERY_ASSETS_SC> &answer);
	void OnSkinChosen(const GSProto::CMD_SELECT_TANK_SC &answer);
	void OnBulletsFilled(const GSProto::CMD_FILL_BULLET_SC &answer);
	void OnLevelUp(const GSProto::SCMessage &message);
	void OnArmySaved(const GSProto::CMD_SAVE_COMMANDER_TANK_SC &answer);
	void OnHeroUnlocked(const GSProto::CMD_NOTIFY_TANKUNLOCK_SC &answer);
	void OnHeroChanged(const GSProto::CMD_CHANGE_TANK_IN_BATTLE_SC &answer);
	void OnTokenChest(const GSProto::CMD_QUERY_TOKENCHEST_SC &answer);
	void OnEquipped(const GSProto::SCMessage &message);
	void OnEquipmentUpgraded(const GSProto::SCMessage &message);
	void OnQualityUp(const GSProto::CMD_TANK_SENIOR_UPGRADE_SC &answer);
	void OnHeroReset(const GSProto::CMD_TANK_DEMOTE_SC &answer);
	void OnResonated(const GSProto::CMD_TANK_RESONATE_SC &answer);
	template <auto Event, auto Body>
	void OnUpgraded(const GSProto::SCMessage &message);

	void Refresh(const GSProto::AccountAssets &assets);
	void SetFightArmies(const GSProto::AccountAssets &assets);

	int mCurrentTankID = 0;
	int mOnBattleTankID = 0;
	std::map<int, FightArmy> mFightArmyDic;
};
