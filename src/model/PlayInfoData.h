#pragma once

#include "engine/PerRun.h"
#include "records/gs_shared.h"

#include <string>
#include <vector>

// A short description of a player, for the top of a window.
struct HomeActorInfo {
	int iHeadID = 0; // 0 for none, which shows the first portrait
	std::string strActorName;
	int iDuanweiID = 0; // the team's rank
	int iJobID = 0;     // the player's own rank
	int iLevel = 0;
};

// The profile of a player. Actor holds the profile of the player who is signed in; the profiles of others are created
// from the server's answers. Screens hold a profile as a RecordRef<PlayInfoData>.
struct PlayInfoData {
	// The level of the player who is signed in; 0 before the login.
	static int iCurrentLevel();
	inline static PerRun<int> iCurrentLevelExp; // experience gathered within that level, as last shown

	// Returns the chest that is being opened; an empty one when there is none.
	RecordRef<GSProto::ChestItem> GetSequenceChest() const;

	// The player as a person.
	std::string mUUID;
	std::string mName;
	std::string mSignature;
	int mPortraitID = 0;
	int mAge = 0;
	bool mSex = true;                           // true for a man
	int mFocusNum = 0;                          // players followed
	int mFanNum = 0;                            // followers
	int mGoodNum = 0;                           // likes
	std::vector<std::string> bindAccountIDList; // "Account_", the kind of sign-in, and perhaps "*" and more
	std::string mInvitationCode;
	std::vector<RecordRef<GSProto::InvitationInfo>> mInvitationList;
	// Only set for other players.
	bool mIsFocus = false;  // whether the signed-in player follows this one
	int mLastOnLineDsc = 0; // seconds since the last login
	int mState = 3;         // a number of the server; 3 is away
	int mModel = 0;         // GSProto::RoomGameRule

	// What the account holds.
	int mDiamond = 0;
	int mGold = 0;
	int mGoldMax = 0;
	int mIron = 0; // energy
	int mIronMax = 0;
	int mSource = 0; // magic sticks
	int mCocoaBeans = 0;
	int mArenaMoney = 0;   // all experience
	int mPlayerLevel = 0;  // on the home map; 0 until it is computed from the experience after a login
	int mUnionMoney = 0;   // experience of the build activity
	int mForeignMoney = 0; // experience of the chest activity
	int mMazeMoney = 0;
	int mUpSkillPotionNum = 0;
	int mPieces = 0;
	int mHeroBagNum = 0;                            // how many heroes the player can have
	int mTuvoBagNum = 0;                            // how many workers the player can have
	RecordRef<GSProto::stPlayerAction> mBlackSmith; // the running activities, and the smith's work
	std::vector<RecordRef<GSProto::TankInfoResonate>> mTankResonateList;

	// Chests.
	std::vector<RecordRef<GSProto::ChestItem>> mChestList;
	int mFreeChestTime = 0;
	int mOpenChestCount = 0;
	int mLeftChestNum = 0;
	int mDoublerGoldMax = 0;
	int mDoublerGoldTotal = 0;
	int mMedalCount = 0;
	int mMedalCountFirstWin = 0;
	// The monthly card.
	bool mTokenChestEnable = false;
	int mTokenChestLeftTime = 0; // seconds
	int mTokenChestCount = 0;
	int mTokenChestLevel = 0;

	// What was bought.
	std::vector<RecordRef<GSProto::ShopItem>> mShopItemList;
	std::vector<RecordRef<GSProto::GiftBagItem>> mStoreItemList;
	std::vector<RecordRef<GSProto::ShopItem>> mEveryDayGiftShop;
	RecordRef<GSProto::stSpecialShopData> specialShopData;
	int mCostMoneyCount = 0; // the price of all packs bought; on the home server in days, see config/PriceInDays.h
	int mLoginDays = 0;      // days on which the player was here
	bool bIsGetNewPlayerGiftBag = true;

	// How far the player has come.
	int mGuideStep = 0; // a bit for each tutorial that is done and each feature that is open
	int m_unlockBlockLV = 0;
	int mTaskActivity = 0;
	int mTaskActivityAwardProgress = 0;
	int mFeatures = 0;
	int mPVENodeID = 0;
	std::vector<RecordRef<GSProto::stGamePVEData>> mPveBossDataList;
	std::vector<RecordRef<GSProto::stGamePVEDataNormal>> mPveDataList;
	std::vector<RecordRef<GSProto::stGameExoticData>> mExoticList;

	// For the battle modes.
	std::string mFightTeam;
	std::string mFightTeamUUID;
	int mFightMemberRight = 4; // his right in the team (GSProto::TeamMemberRight); 4 is a member
	int mTeamGoodNum = 0;      // votes
	int mSegmentID = 0;        // the player's rank
	int mSegmentStars = 0;
	int mTeamSegmentID = 0; // the team's rank
	int mTeamSegmentStars = 0;
	int mCapNum = 0;
	int mKillNum = 0;
	int mDeadNum = 0;
	float mSurvival = 0; // kills for each death
	int mArenaCount = 0;
	int mCurSeason = 0;
	int mSeasonPoints = 0;
	int mSeasonFinishLeftTime = 0;
	RecordRef<GSProto::NumbericalRankRecord> mRankRecord{GSProto::NumbericalRankRecord()};
};
