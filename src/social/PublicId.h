#pragma once

#include "model/PlayInfoData.h"

// Whoever knows a player's whole id is let in as that player. Its beginning is for others to see.
inline std::string PublicIdOf(const PlayInfoData &player)
{
	return player.mUUID.substr(0, 8);
}

// As the server has it: GSProto::enSex.
inline int SexOf(const PlayInfoData &player)
{
	return player.mSex ? 0 : 1;
}
