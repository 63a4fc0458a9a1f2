#pragma once

#include "server/Request.h"

namespace GSProto {
struct CMD_IMESSAGELAYER_CS;
}

// The main tasks are the player's road through the home map. Each counts one kind of thing, opens the next ones when
// its reward is taken, and is kept for good.

// The client tells what the player does, by its kind and how often.
void CountForMainTasks(Request &request, const GSProto::CMD_IMESSAGELAYER_CS &done);
// What a player with so much experience has behind him: the road from the first tasks on and from those of his levels,
// as far as their rewards lead.
struct SkippedTasks {
	std::vector<int> areas;    // that they have opened
	std::vector<int> elements; // buildings that they have led to, and what those that are still open bring
};
SkippedTasks SkipMainTasks(Request &request, int experience, std::string_view first);
// Some tasks ask for what a single thing at home brings. Whoever has none any more, whatever has become of it, gets
// another one. Not within minutes of the first time that it is missing: what a new task brings, the game may still have
// to put down.
void ReturnWhatTasksNeed(Request &request);
// There is more experience than before, or something new has been found: perhaps what a task asks for.
void MoreMayBeReached(Request &request);
