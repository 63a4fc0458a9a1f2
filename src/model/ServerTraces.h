#pragma once

#include "records/gs_message.h"
#include "records/kept_unsaved.h"

#include <optional>

namespace GSProto {
struct AccountAssets;
}

// Most servers remember no requests. Whether one whose answer was lost has been done, the server's records tell: the
// account shows what was paid and given, lists show which rewards were taken.

struct ServerTrace {
	int command; // of the request
	// Where its result stands in the answer. None: whatever is answered, it was done.
	int (*result)(const GSProto::SCMessage &answer);
	// The command of the records in which it shows, and the question for them. Without, the request itself is asked
	// again: refused then, it had been done before.
	int records = 0;
	void (*ask)() = nullptr;
	// Whether they show that it was done; none when they are about something else. Where they fit neither, nothing is
	// taken twice, and a gift is asked for again.
	std::optional<bool> (*isDone)(
		const GSProto::CSMessage &request, const Kept::Deal &deal, const GSProto::SCMessage &records) = nullptr;
	// The answer that was lost, as far as it can be known, for all who act on it.
	GSProto::SCMessage (*answer)(const GSProto::CSMessage &request, const GSProto::SCMessage &records) = nullptr;
	// The records are asked before the request, too. Refused, it would look as if it had been done by this game, while
	// the player has done it on another device.
	bool looksFirst = false;
	// The player has paid real money: an error is no answer, and the server is asked until there is one.
	bool isMoney = false;

	// The server has a list of those that were taken, by whichever device.
	bool IsReward() const { return ask && records != GSProto::CMD_QUERY_ASSETS; }
};

// None for requests that may be done twice without harm. Those are named, too: of any other one without a row nobody
// would know whether it was done.
const ServerTrace *TraceOf(int command);
bool MayBeDoneTwice(int command);

Kept::Figures FiguresOf(const GSProto::AccountAssets &assets);
