#pragma once

#include "records/gs_message.h"
#include "records/kept_unsaved.h"

#include <optional>

namespace GSProto {
struct AccountAssets;
}

// Most servers remember no requests. When an answer is lost, the server's records tell whether the request was carried
// out: the account shows what was paid and given, and lists show which rewards were taken.

struct ServerTrace {
	int command; // of the request
	// Reads the result from the answer, 0 for success. Null: any answer means success.
	int (*result)(const GSProto::SCMessage &answer);
	// The command of the records that show what happened, and the function that requests them. Without records the
	// request itself is repeated; a refusal then means that it had been carried out before.
	int records = 0;
	void (*ask)() = nullptr;
	// Whether the records show that the request was carried out; none when they do not cover it. Where the figures fit
	// neither, a payment counts as made, and a gift as not given.
	std::optional<bool> (*isDone)(
		const GSProto::CSMessage &request, const Kept::Deal &deal, const GSProto::SCMessage &records) = nullptr;
	// The lost answer for all listeners, as far as the records tell it.
	GSProto::SCMessage (*answer)(const GSProto::CSMessage &request, const GSProto::SCMessage &records) = nullptr;
	// The records are requested before the request is sent, too. Otherwise a reward that the player has taken on
	// another device would look as if this game had just got it.
	bool looksFirst = false;
	// The player has paid real money: after an error the request is repeated until the server answers.
	bool isMoney = false;

	// The records are a list in which the server marks what was taken, by whichever device.
	bool IsReward() const { return ask && records != GSProto::CMD_QUERY_ASSETS; }
};

// Null for idempotent requests, which MayBeDoneTwice knows. A request that is neither cannot begin a deal, as nobody
// would know whether it was carried out.
const ServerTrace *TraceOf(int command);
bool MayBeDoneTwice(int command);

Kept::Figures FiguresOf(const GSProto::AccountAssets &assets);
