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

// One of the player's maps, with all changes that the server does not have yet. It is the map on which he is, one that
// he has left, or one of an earlier run of the game. Data of the player himself, such as the elements found, is saved
// along with it.
struct UnsavedMap {
	eMapMode mode = eMM_MainGame;
	int activityId = -1;
	std::int64_t until = 0;                   // when the festival of this map ends, by the server's clock in seconds
	std::shared_ptr<PlayerMap> map = {};      // null until it has come, and for an earlier run
	std::map<int, std::string> requests = {}; // only of an earlier run: its unconfirmed saves, by kind
	SaveSchedule saves = {};

	static std::int64_t EndOf(eMapMode mode, int activityId);
	bool IsOver() const;
	bool Is(eMapMode other, int otherActivity) const { return mode == other && activityId == otherActivity; }

	// Returns the request that saves one part of the map (SaveMapFlags), as it is now.
	GSProto::CSMessage SaveOf(int kind) const;
	// Replaces those parts of the server's answer that have unsaved changes.
	void PutInto(GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer, int kinds) const;
	// Writes the unsaved changes onto the page of this device (see UnsavedPage.h). Read returns all maps on a page.
	void Note(Kept::Unsaved &page) const;
	static std::vector<UnsavedMap> Read(const Kept::Unsaved &page);
};
