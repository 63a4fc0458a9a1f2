#pragma once

#include "garden/MapMode.h"
#include "garden/SaveSchedule.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

class PlayerMap;

namespace GSProto {
struct CMD_QUERY_PLAYER_DIY_MAP_SC;
struct CSMessage;
}
namespace Kept {
struct Unsaved;
}

// One of the player's maps, and what the server does not have of it yet: the map on which he is, one that he has left,
// or one of a game that has ended. What belongs to the player, such as the elements found, is saved along with it.
struct UnsavedMap {
	eMapMode mode = eMM_MainGame;
	int activityId = -1;
	std::int64_t until = 0;                   // when the festival of this map ends, by the server's clock in seconds
	std::shared_ptr<PlayerMap> map = {};      // null until it has come, and for a game that has ended
	std::map<int, std::string> requests = {}; // with which that game would have saved it, by kind
	SaveSchedule saves = {};

	static std::int64_t EndOf(eMapMode mode, int activityId);
	bool IsOver() const;
	bool Is(eMapMode other, int otherActivity) const { return mode == other && activityId == otherActivity; }

	// The request that saves a part of it (SaveMapFlags), as it is now.
	GSProto::CSMessage SaveOf(int kind) const;
	// Replaces parts of the server's answer by what the server did not have yet.
	void PutInto(GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer, int kinds) const;
	// Notes the map for the next game on this device (see UnsavedPage.h); Read gives all maps that were noted.
	void Note(Kept::Unsaved &page) const;
	static std::vector<UnsavedMap> Read(const Kept::Unsaved &page);
};
