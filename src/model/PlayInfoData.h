#pragma once

#include "engine/Ref.h"
#include "records/gs_shared.h"

#include <string>

// What is known of a player: the profile.
class PlayInfoData : public Referable {
public:
	std::string mUUID;
	int mPlayerLevel = 0; // on the home map
	int mSegmentID = 0;   // rank, and that of the team
	int mTeamSegmentID = 0;
	int mHeroBagNum = 0; // room for heroes, and for workers
	int mTuvoBagNum = 0;
	RecordRef<GSProto::stPlayerAction> mBlackSmith; // what is going on for the player: activities, smithing
};
