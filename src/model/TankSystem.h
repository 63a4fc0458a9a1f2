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

// What EVENT_GLOBAL_CMD_SELECTTANKCHANGE carries.
struct EventArgs_SelectTankChange {
	int TankId;
};
// What EVENT_GLOBAL_CMD_QUERY_ASSETS carries.
struct EventArgs_QueryAssetsInfo {
	RecordRef<GSProto::CMD_QUERY_ASSETS_SC> data;
};

// What the windows of the heroes show, and the room whose password is typed. So far no window keeps it here.
struct UIMyTankDATA {
	int mCurTank = 0;
	std::vector<RecordRef<ShopItemInfo>> mEquipItemInfoList;
	std::vector<RecordRef<TankItemInfo>> mTankItemInfoList;
};
struct UIPassworldData {
	int mRoomID = 0;
	std::string mValue;
};

// The first of the player's systems. Through it every account of what the player holds comes into the game, whichever
// answer brings it; and it keeps the heroes.
class TankSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;
	void Release() override;

	// Asks for a fresh account; everything follows from its answer.
	static void SendQueryAssetsRequest();
	// Applies an account. Nothing happens without one, and before the first login.
	static void RefreshTankSystem(const RecordRef<GSProto::AccountAssets> &assets);

	int GetCurrentTankID() const { return mCurrentTankID; }
	int GetOnBattleTankID() const { return mOnBattleTankID; }
	void SetCurrentTankID(int id) { mCurrentTankID = mOnBattleTankID = id; }
	// Without a number it is the current one.
	void SetOnBattleTankID(int id) { mOnBattleTankID = id > 0 ? id : mCurrentTankID; }
	Ref<Entity> GetOnBattleTank() const { return GetTankEntity(mOnBattleTankID); }

	using Heroes = std::vector<RecordRef<TankItemInfo>>;
	Heroes mTankItemInfoList; // the heroes; so far nobody has any
	// All of them, or those at one position, the strongest first.
	Heroes GetHaveTankItemInfoList(int position = -1) const;
	// Those of the tables as well: first what the player has, then what could be had now, then the rest. Of one kind of
	// card, and for one position, or all.
	Heroes GetTankItemInfoList(int type, int rolePosType) const;
	// By the hero's own number; none when the player has no such hero.
	RecordRef<TankItemInfo> GetTankItemInfo(int iTankeUUID) const;
	static RecordRef<TankItemInfo> GetTankItemInfoByUUID(int iUUID);
	Ref<Entity> GetTankEntity(int iTankUUID) const;
	std::vector<Ref<Entity>> GetTankEntity() const; // of all
	const TankItemInfo::Properties *GetTankPropertyDicByUUID(int iUUID) const;
	// By the number of his row, also one whom the player does not have.
	RecordRef<TankItemInfo> GetTankItemInfoTotal(int iTankeID) const;
	int GetTankIsCanUp() const; // whether one of them should be shown as able to rise
	// The five strongest. Where there are fewer, the rest are heroes without a number.
	Heroes GetBestHeroList() const;
	int GetTankCardNum() const; // owned, and in the tables; the other counts equal ones once
	int GetDTankCardNum() const;
	int GetTankItemCount(int iTankeID) const;
	int GetSameTankCount(int iTankeID) const { return GetTankItemCount(iTankeID) > 0; } // equal ones count once
	enum class SkinState { Owned, Worn, NoHero, Missing };
	SkinState GetTankSkinState(int iTankSkinID) const;
	SkinState GetTankShellState(int iTankShellID) const;
	static constexpr bool isStrongerTuvo(int) { return false; } // no worker is better than another for a hero
	// Workers of the hero's people whom he could take along, those of other heroes first; but for the one that goes
	// with him now.
	std::vector<int> GetCanWearTuvoList(int iTankUUID, int iNowWearTuvoUUID) const;
	// The last one who is new; 0 when nobody is, or when the old list is empty.
	static int AddTankCheck(const Heroes &oldTankList, const Heroes &newTankList);

	// Those who go into a fight together, by the kind of fight (GSProto::enSaveCommanderType). An empty place is a hero
	// without a number.
	using FightArmy = Heroes;
	const FightArmy &SetFightArmyInfoList(int type, const std::vector<RecordRef<GSProto::TankInfoCommander>> &heroes);
	// The nine that were chosen last on this device.
	static std::vector<RecordRef<GSProto::TankInfoCommander>> LoadSelectHero();

	// Heroes as the server describes them.
	using ServerHeroes = std::vector<RecordRef<GSProto::TankInfo>>;
	using HeroOrder = std::function<bool(const RecordRef<TankItemInfo> &, const RecordRef<TankItemInfo> &)>;
	static RecordRef<TankItemInfo> GetTankItemInfoByHeroInfo(
		const GSProto::TankInfo &tankInfo, int index, const std::string &strPlayerUUID, int iResonateLevel);
	// Without an order the strongest come first.
	static Heroes GetTankItemInfoListByHeroInfo(const ServerHeroes &szTankList, const HeroOrder &strategy,
		const std::string &strPlayerUUID, const std::vector<RecordRef<GSProto::TankInfoResonate>> &szResonateList);
	// Heroes that resonate are as strong as the fifth best; -1 when there is none.
	static int GetRoleResonateLevel(ServerHeroes tankInfoList);
	static std::shared_ptr<Entity> CreateEntityFromNetMsg(const GSProto::TankInfo &tankInfo, int iUUID);
	void SetGuideTankInfo(int iTankID); // the tutorial gives one

	// What the player wants of the server. OnMyTankRecvPackage hears the answers; HeroEvents.h says what becomes of
	// them.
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
	// Of each group the first one rises, and the others are used up for it.
	static std::vector<RecordRef<GSProto::stSeniorTankUpgrade>> GetTankItemInfoByUUID(
		const std::vector<Heroes> &groups);
	static void SendHeroReset(int tankUUID);
	static void SendHeroResonate(int iType, int iTankUUID, int iResonateIndex);
	static void SendSkinLevelUpgrade(int iTankUUID, int iSkinID);
	static void SendTalentUpgrade(int iTankUUID, int iTalentID);

	// Callbacks for timers (EventTime). The first tells that an activity has ended, for a timer named "activity_3"; the
	// second asks for a fresh account.
	static void ActivityFinish(const std::string &id, double data);
	static void RefreshAssets(const std::string &id, double time);

	RecordRef<GSProto::AccountSegment> mRepeatAccountData; // how far another garden of the player is
	RecordRef<PlayInfoData> mPlayInfoData;                 // the profile that the player looks at
	RecordRef<TankItemInfo> mMyTankUpgradeData;            // the hero who is raised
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
