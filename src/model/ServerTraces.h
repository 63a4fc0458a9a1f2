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
	int command; // the command of the request
	// Reads the result from the answer, 0 for success. Null: any answer means success.
	int (*result)(const GSProto::SCMessage &answer);
	// The command of the records that show what happened, and the function that requests them. Without records the
	// request itself is repeated; a refusal then means that it had been carried out before.
	int records = 0;
	void (*ask)() = nullptr;
	// Returns whether the records show that the request was carried out; nothing when they do not cover it. When the
	// figures fit neither case, a payment counts as made, and a gift as not given.
	std::optional<bool> (*isDone)(
		const GSProto::CSMessage &request, const Kept::Deal &deal, const GSProto::SCMessage &records) = nullptr;
	// Returns the answer that was lost, as far as the records tell it. All listeners get it.
	GSProto::SCMessage (*answer)(const GSProto::CSMessage &request, const GSProto::SCMessage &records) = nullptr;
	// Whether the records are also requested before the request is sent. Otherwise a reward that the player has taken
	// on another device would look as if this game had just got it.
	bool looksFirst = false;
	// Whether the player has paid real money: after an error the request is then repeated until the server answers.
	bool isMoney = false;

	// Returns whether the records are a list in which the server marks what was taken, by whichever device.
	bool IsReward() const { return ask && records != GSProto::CMD_QUERY_ASSETS; }
};

// TraceOf returns null for idempotent requests; for these, MayBeDoneTwice returns true. A request that is neither
// cannot begin a deal, as nobody would know whether it was carried out.
const ServerTrace *TraceOf(int command);
bool MayBeDoneTwice(int command);

Kept::Figures FiguresOf(const GSProto::AccountAssets &assets);
