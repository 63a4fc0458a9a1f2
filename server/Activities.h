#pragma once

#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "server/Request.h"

#include <optional>
#include <vector>

// The timed activities, planned by the calendar: building and chests in turn, four days each, and a festival from each
// Friday to Sunday, which is announced the day before. A player sees them from his second day on, as there is enough
// else to see on the first.

struct ActivityRound {
	int activity;
	int firstDay; // whole days since 1970, in the server's time zone
	int days;

	bool IsRunning(int day) const { return day >= firstDay && day < firstDay + days; }
};
// The rounds that run on a day or are announced on it.
std::vector<ActivityRound> ActivitiesOf(int day);

// Tells the game which activities run and which are announced, by fields of the assets.
void TellActivities(const Request &request, GSProto::AccountAssets &assets);
// Begins each running round in which the player has not been before: resets the activity's experience, and for a
// festival also its board and energy. Returns the new values of these counters, as an open game counts them itself;
// nothing when no round is new.
std::optional<GSProto::CMD_PUSH_SERVER_DATA_SC> BeginActivities(Request &request);
