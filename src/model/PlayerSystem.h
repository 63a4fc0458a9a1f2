#pragma once

#include <string>

// What the server knows of players as people. So far it only asks; nobody reads the answers yet.
struct PlayerSystem {
	// The profile of a player, and how far that player has come.
	static void SendQueryPlayerInfoRequest(const std::string &strUUID);
	// Whether there is news: of other players, in the mail, at the daily sign-in.
	static void SendRedNoticeRequest();
	static void SendTaskRequest();
	static void SendQueryAchievementRequest(const std::string &strPlayerUUID, int enType);
};
