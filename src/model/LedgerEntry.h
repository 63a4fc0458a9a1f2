#pragma once

#include "model/Ledger.h"
#include "records/kept_unsaved.h"

struct ServerTrace;

// The state of a deal that is under way (Entry), and of the one request that the server has yet to answer (Question).
// Only Ledger*.cpp include this.

// The steps of a deal, in order. A deal has only those that it needs, and each is cleared from its record when it is
// done. So after a kill, the next game resumes at the step that was reached.
enum class Ledger::Step {
	ReceiveDiamonds, // The server is asked to give diamonds.
	PayDiamonds,     // The server is asked to take diamonds.
	PayCounters,     // The game itself takes gold, energy and other counters, in the frame in which it gets here.
	PayItems,        // The server is asked to take items out of the bag.
	Request,         // The deal's own request is sent.
	Fulfil,          // The player gets the gift as soon as the board can take it, and the deal ends.
	GiveBack,        // In place of all remaining steps of a failed deal: what was paid comes back.
};

struct Ledger::Entry {
	Kept::Deal deal; // as saved; Note writes isAsked and isLooking, Load reads them, and nothing else uses them

	// All that follows is not saved.
	std::function<bool()> onPaid;
	Handler<bool> onEnd;
	Vec3 from{0};
	bool hasLooked = false; // the request can be sent without looking at the records first
	struct Patience {       // for retries after refusals and errors
		int refusals = 0, errors = 0;
		double pause = 0, until = 0; // seconds of real time

		void Pause();
	} patience;

	Step NextStep() const;
	// Returns the request for the next step; an empty one when that step needs no server.
	GSProto::CSMessage QuestionForServer() const;
	void EndStep();
	void ComeToNothing();
	// Returns whether the server has already taken diamonds or items for this deal, or owes diamonds (`insists`). Such
	// a deal goes on when this device's garden is lost.
	bool IsOwedByServer() const;
	// Returns whether the deal only pays for something that a screen was to give, and that screen is gone.
	bool IsForNobody() const { return deal.isForCaller && !onPaid && (!onEnd || onEnd.HasLostOwner()); }
};

struct Ledger::Question {
	// The stages, in order. The page is saved before a request is sent. So after a kill, Looks starts again, and Asks
	// continues as Traces.
	enum Stage {
		Looks,  // The records are asked first, as another device may have been quicker. The request has not been sent.
		Asks,   // The request has been sent, and its answer is awaited.
		Traces, // The answer was lost. The records tell what happened; where there are none, the request is repeated.
	};

	explicit Question(EntryRef entry, Stage stage = Asks);

	EntryRef entry;
	GSProto::CSMessage request;
	const ServerTrace *trace; // null for an idempotent request
	Stage stage;
	double askedAt; // by real time
	// While the stage is Looks or Traces:
	int tries = 0;         // how often the records were requested
	int answersToSkip = 0; // records that are still to come for earlier requests

	// Returns whether there are records that show if the request was carried out. Without them, it is repeated until an
	// answer comes.
	bool HasRecords() const;
	bool IsAnswer(const GSProto::SCMessage &message) const;
	bool IsForRecords(int command) const;
	// Requests the records. Returns false when they have been requested too often.
	bool AskRecords(Stage stage);
};
