#pragma once

#include "server/Request.h"

namespace GSProto {
struct CMD_IMESSAGELAYER_CS;
}

// The main tasks are the player's road through the home map. Each counts one kind of thing, opens the next ones when
// its reward is taken, and is kept for good.

// The client tells what the player does, by its kind and how often.
void CountForMainTasks(Request &request, const GSProto::CMD_IMESSAGELAYER_CS &done);
// What a player has from the main tasks that were skipped for him.
struct SkippedTasks {
	std::vector<int> areas;    // opened by the skipped tasks
	std::vector<int> elements; // buildings from the skipped tasks, and all that the tasks still open have brought
};
// Marks the main tasks as done that a player with this experience has behind him: the first ones, those of his levels,
// and all that follow, until their rewards make up the experience.
SkippedTasks SkipMainTasks(Request &request, int experience, std::string_view first);
// Some tasks need what only one kind of element at home brings. A player who has none of it any more gets another one.
// But not within minutes of the first time that it is missing: the game may not have placed a new task's element yet.
void ReturnWhatTasksNeed(Request &request);
// To be called when experience has grown, or something new was found: a task may ask for just that.
void MoreMayBeReached(Request &request);
