#pragma once

#include "config/TableOwner.h"
#include "records/qv_battle.h"

// Flags, sizes and levels of fight teams.
class FightTeamFactory : public TableOwner<FightTeamFactory> {
public:
	void Initlize();

private:
	ConfigTable<QVGame::TeamFlag> mTeamFlagDic;
	ConfigTable<QVGame::FightTeamCap> mFightTeamCapDic;
	ConfigTable<QVGame::TeamGroup, &QVGame::TeamGroupItem::mFightTeamLevel> mTeamGroupDic;
};
