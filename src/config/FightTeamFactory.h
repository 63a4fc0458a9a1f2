#pragma once

#include "config/TableOwner.h"
#include "records/qv_battle.h"
#include "records/qv_unused_award.h"

#include <string>
#include <string_view>
#include <vector>

// Flags, sizes and levels of fight teams.
class FightTeamFactory : public TableOwner<FightTeamFactory> {
public:
	static constexpr int GiftSendLimit = 30;

	void Initlize();

	const RecordRef<QVGame::TeamFlagItem> &GetTeamFlagItem(int iFlagID) const { return mTeamFlagDic.Find(iFlagID); }
	const std::vector<RecordRef<QVGame::TeamFlagItem>> &GetTeamFlagItemList() const { return mTeamFlagDic.Rows(); }
	const RecordRef<QVGame::FightTeamCapItem> &GetTeamCapItem(int iCapID) const
	{
		return mFightTeamCapDic.Find(iCapID);
	}
	const RecordRef<QVGame::TeamGroupItem> &GetTeamGroupItem(int iTeamLevel) const
	{
		return mTeamGroupDic.Find(iTeamLevel);
	}
	const RecordRef<QVGame::TeamGroupItem> &GetTeamGroupItemByMaxMember(int iMaxMember) const;
	// Returns how much a team has gathered since it reached its level, from all that it has ever gathered.
	int curUpFightTeamGold(int iFightTeamLevel, int iTotalGold) const;

	// There is no table of pictures for chat messages: the chat window lists its own (UIChat.cpp).
	static std::vector<RecordRef<QVGame::ChatExpressionItem>> GetChatExpressionItemList() { return {}; }
	static RecordRef<QVGame::ChatExpressionItem> GetChatExpressionItem(std::string_view) { return {}; }

	// Returns the title of a member by GSProto::TeamMemberRight.
	static std::string GetJobNameByType(int rightType);

private:
	ConfigTable<QVGame::TeamFlag> mTeamFlagDic;
	ConfigTable<QVGame::FightTeamCap> mFightTeamCapDic;
	ConfigTable<QVGame::TeamGroup, &QVGame::TeamGroupItem::mFightTeamLevel> mTeamGroupDic;
};
