#pragma once

#include "config/ShopItemInfo.h"
#include "windows/ClickAnswer.h"

#include <string>

// Which buttons a box has. YES_NO and OK_CANCEL: two. COST_CANCEL: two, with a price on the right one. OK and CANCEL:
// one, which answers yes (OK) or no (CANCEL).
enum class enMessageBoxType { enType_YES_NO, enType_OK_CANCEL, enType_OK, enType_CANCEL, enType_COST_CANCEL };

// The answer that takes something away or ends something. The other one is green then.
enum class enMessageBoxHarm { None, Left, Right };

// What stands in it: a text, a player, a list of costs, a text beside a map, or costs with a line about the arena.
enum class enMessageBoxShowType { enType_Common, enType_Player, enType_Cost, enType_MapEdit, enType_Arena };

// What the player is short of, in a box that offers more.
enum class enMessageGetMoreType {
	enType_Null,
	enType_Piece,
	enType_SkillPiece,
	enType_Chest,
	enType_Gold,
	enType_Diamond,
};

// What EVENT_MAINTAP_SHOPTOBOTTOM carries: the player wants to buy what is missing.
struct EventArgs_MainTap_ChangeEnType {
	enMessageGetMoreType enShopType;
};

// What a box asks or tells. Each opening has its own; each kind of box reads what it shows.
struct MessageBoxData {
	enMessageBoxType mMessageBoxType = enMessageBoxType::enType_YES_NO;
	std::string mTitle;
	std::string mContent; // may hold pictures and links, see UIRichText
	std::string mLeftBtnDes;
	std::string mMidBtnDes; // of the one button of a notice
	std::string mRightBtnDes;
	bool mShowClose = true;
	bool mHasToBeAnswered = false; // otherwise the back key gives the harmless answer if there is no cross
	int mCost = 0;                 // on the right button, in diamonds
	enMessageBoxHarm mHarm = enMessageBoxHarm::None;

	enMessageBoxShowType mMessageBoxShowType = enMessageBoxShowType::enType_Common;
	std::string strCostXml; // the costs, as a list of awards
	std::string mArenaContent;
	// A player.
	std::string mPlayerName;
	bool mIsMan = true;
	int mHeadID = 0;
	int mRank = 0;  // his own
	int mDanID = 0; // the rank of his team
	int mRankStar = 0;

	// A chest: its row in the shop, the seconds left and needed, and the medals that it takes.
	int mShopId = 0;
	int mstrTime = 0;
	int mTimeToOpen = 0;
	int mFristWinToOpen = 0;
	// An invitation: GSProto::RoomGameRule, and what is said of a team.
	int mRoomRule = 0;
	std::string strInvitationDes;
	// A question for a text has a picture beside it.
	std::string mTipIcon;
	// Something for sale.
	std::string mTankTexture;
	enMonetaryUnitType mEnMonetaryUnitType = enMonetaryUnitType_Gold;

	// Says what the player has too little of, and asks whether to get more.
	static MessageBoxData GetMore(enMessageGetMoreType type);
};
