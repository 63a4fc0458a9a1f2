#pragma once

#include "engine/PerRun.h"
#include "records/gs_shared.h"

#include <string>
#include <vector>

// A player in short, for the head of a window.
struct HomeActorInfo {
	int iHeadID = 0; // none yet: the first portrait
	std::string strActorName;
	int iDuanweiID = 0; // the team's rank
	int iJobID = 0;     // the player's own rank
	int iLevel = 0;
};

// What is known of a player: the profile. The one who is signed in has it in Actor; one of any other player is made
// when the server tells of them. Whoever shows a profile holds it as a RecordRef<PlayInfoData>.
struct PlayInfoData {
	// The level of the player who is signed in; 0 before the login.
	static int iCurrentLevel();
	inline static PerRun<int> iCurrentLevelExp; // gathered within that level, as last shown

	// The chest that is being opened; an empty one when there is none.
	RecordRef<GSProto::ChestItem> GetSequenceChest() const;

	// The person.
	std::string mUUID;
	std::string mName;
	std::string mSignature;
	int mPortraitID = 0;
	int mAge = 0;
	bool mSex = true;                           // a man
	int mFocusNum = 0;                          // players followed
	int mFanNum = 0;                            // followers
	int mGoodNum = 0;                           // likes
	std::vector<std::string> bindAccountIDList; // "Account_", the kind of sign-in, and perhaps "*" and more
	std::string mInvitationCode;
	std::vector<RecordRef<GSProto::InvitationInfo>> mInvitationList;
	// Of others only.
	bool mIsFocus = false;  // followed by the one who is signed in
	int mLastOnLineDsc = 0; // seconds since the last login
	int mState = 3;         // as the server numbers them: away
	int mModel = 0;         // GSProto::RoomGameRule

	// What the account holds.
	int mDiamond = 0;
	int mGold = 0;
	int mGoldMax = 0;
	int mIron = 0; // energy
	int mIronMax = 0;
	int mSource = 0; // magic sticks
	int mCocoaBeans = 0;
	int mArenaMoney = 0;  // all experience
	int mPlayerLevel = 0; // on the home map; 0 until it follows from the experience after a login
	int mUnionMoney = 0;  // experience of the build activity, and of the chest activity
	int mForeignMoney = 0;
	int mMazeMoney = 0;
	int mUpSkillPotionNum = 0;
	int mPieces = 0;
	int mHeroBagNum = 0; // room for heroes, and for workers
	int mTuvoBagNum = 0;
	RecordRef<GSProto::stPlayerAction> mBlackSmith; // what is going on for the player: activities, smithing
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
	int mCostMoneyCount = 0; // what packs have cost; on the home server days, see config/PriceInDays.h
	int mLoginDays = 0;      // on which the player was here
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

	// Of the battle modes.
	std::string mFightTeam;
	std::string mFightTeamUUID;
	int mFightMemberRight = 4; // GSProto::TeamMemberRight: a member
	int mTeamGoodNum = 0;      // votes
	int mSegmentID = 0;        // rank, and that of the team
	int mSegmentStars = 0;
	int mTeamSegmentID = 0;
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
