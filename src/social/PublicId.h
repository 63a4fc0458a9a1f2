#pragma once

#include "model/PlayInfoData.h"

// Returns the beginning of a player's id, for others to see. Whoever knows the whole id can sign in as that player.
inline std::string PublicIdOf(const PlayInfoData &player)
{
	return player.mUUID.substr(0, 8);
}

// Returns the player's sex as the server numbers it (GSProto::enSex).
inline int SexOf(const PlayInfoData &player)
{
	return player.mSex ? 0 : 1;
}
