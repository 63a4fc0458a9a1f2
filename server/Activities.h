#pragma once

#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "server/Request.h"

#include <optional>
#include <vector>

// The timed activities, planned by the calendar: building and chests in turn, four days each, and a festival from each
// Friday to Sunday, which is announced the day before.

struct ActivityRound {
	int activity;
	int firstDay; // whole days since 1970 where the server stands
	int days;

	bool IsRunning(int day) const { return day >= firstDay && day < firstDay + days; }
};
// Those that run on a day or are announced.
std::vector<ActivityRound> ActivitiesOf(int day);

// Tells the account what runs and what comes.
void TellActivities(const Request &request, GSProto::AccountAssets &assets);
// Whoever is there for the first time in a round begins it without experience, a festival on a fresh board and rested.
// The counters that begin anew: a game that is open counts them itself, and has to be told. Nothing when no round is
// new.
std::optional<GSProto::CMD_PUSH_SERVER_DATA_SC> BeginActivities(Request &request);
