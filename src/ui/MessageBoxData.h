#pragma once

#include "config/ShopItemInfo.h"
#include "windows/ClickAnswer.h"

#include <string>

// Which buttons a box has. YES_NO and OK_CANCEL: two. COST_CANCEL: two, with a price on the right one. OK and CANCEL:
// one, which answers yes (OK) or no (CANCEL).
enum class enMessageBoxType { enType_YES_NO, enType_OK_CANCEL, enType_OK, enType_CANCEL, enType_COST_CANCEL };

// Which answer does harm, as it takes something away or ends something. Its button is orange, and the other one green.
enum class enMessageBoxHarm { None, Left, Right };

// What a box shows: a text, a player, a list of costs, a text beside a map, or costs with a line about the arena.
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

// The argument of EVENT_MAINTAP_SHOPTOBOTTOM: the player wants to buy what he is short of.
struct EventArgs_MainTap_ChangeEnType {
	enMessageGetMoreType enShopType;
};

// What a message box asks or tells. Each kind of box reads only the fields that it shows.
struct MessageBoxData {
	enMessageBoxType mMessageBoxType = enMessageBoxType::enType_YES_NO;
	std::string mTitle;
	std::string mContent; // may hold pictures and links, see UIRichText
	std::string mLeftBtnDes;
	std::string mMidBtnDes; // the text of a notice's only button
	std::string mRightBtnDes;
	bool mShowClose = true;
	bool mHasToBeAnswered = false; // whether the back key does nothing in a box without a close button
	int mCost = 0;                 // the price on the right button, in diamonds
	enMessageBoxHarm mHarm = enMessageBoxHarm::None;

	enMessageBoxShowType mMessageBoxShowType = enMessageBoxShowType::enType_Common;
	std::string strCostXml; // the costs, as a list of awards
	std::string mArenaContent;
	// For a box that shows a player.
	std::string mPlayerName;
	bool mIsMan = true;
	int mHeadID = 0;
	int mRank = 0;  // the player's own rank
	int mDanID = 0; // the rank of his team
	int mRankStar = 0;

	// For a box about a chest: its row in the shop, the seconds left and needed, and the medals that it takes.
	int mShopId = 0;
	int mstrTime = 0;
	int mTimeToOpen = 0;
	int mFristWinToOpen = 0;
	// For an invitation to a battle: its rules (GSProto::RoomGameRule).
	int mRoomRule = 0;
	// For an invitation to a team: its text.
	std::string strInvitationDes;
	// For a box that asks for a text: the picture beside the question.
	std::string mTipIcon;
	// For a box that offers something for sale: its picture and its currency.
	std::string mTankTexture;
	enMonetaryUnitType mEnMonetaryUnitType = enMonetaryUnitType_Gold;

	// Returns a box that says what the player is short of, and asks whether to get more.
	static MessageBoxData GetMore(enMessageGetMoreType type);
};
