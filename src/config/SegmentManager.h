#pragma once

#include "config/TableOwner.h"
#include "records/qv_battle.h"

// The ranks of players.
class SegmentManager : public TableOwner<SegmentManager> {
public:
	void Initlize();

	const RecordRef<QVGame::SegmentItem> &GetSegmentItem(int iID) const { return mSegmentDic.Find(iID); }

private:
	ConfigTable<QVGame::Segment> mSegmentDic;
};

// The ranks of teams.
class TeamSegmentManager : public TableOwner<TeamSegmentManager> {
public:
	void Initlize();

	const RecordRef<QVGame::TeamSegmentItem> &GetSegmentItem(int iID) const { return mTeamSegmentDic.Find(iID); }

private:
	ConfigTable<QVGame::TeamSegment> mTeamSegmentDic;
};
