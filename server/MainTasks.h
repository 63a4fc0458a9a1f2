#pragma once

#include "server/Request.h"

namespace GSProto {
struct CMD_IMESSAGELAYER_CS;
}

// The main tasks, which lead the player through the home map. Each counts one kind of thing that he does or reaches,
// and opens the next ones when its reward is taken. Tasks that are done stay in the account.

// Counts what the client reports for the main tasks: what the player has done, and how often.
void CountForMainTasks(Request &request, const GSProto::CMD_IMESSAGELAYER_CS &done);
// What a player has from the main tasks that were skipped for him.
struct SkippedTasks {
	std::vector<int> areas;    // opened by the skipped tasks
	std::vector<int> elements; // what skipped tasks have left at home, and all that open ones have brought
};
// Marks those main tasks as done that a player with this experience has behind him: the `first` ones (ids joined by
// "#"), those of his levels, and all that follow, until their rewards add up to the experience.
SkippedTasks SkipMainTasks(Request &request, int experience, std::string_view first);
// Puts an element back on the home if an open task needs what only this element brings, and the player has none of it
// any more. Waits some minutes after the first time that it is missing: the game may not have placed a new task's
// element yet.
void ReturnWhatTasksNeed(Request &request);
// Checks the tasks that ask for a level or for something new. Call it when experience has grown, or something was
// found.
void MoreMayBeReached(Request &request);
