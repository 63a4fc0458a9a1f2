#pragma once

#include "model/Ledger.h"
#include "records/kept_unsaved.h"

struct ServerTrace;

// What the ledger knows of a deal that is under way, and of the one question that is with the server. Only Ledger.cpp
// and LedgerQuestions.cpp read it.

// In their order. A deal has those that it needs, and each is gone from its record when it is done. So a game that was
// killed goes on with the step where it was.
enum class Ledger::Step {
	ReceiveDiamonds, // They are the player's, and the server is asked to give them.
	PayDiamonds,     // The server is asked to take them.
	PayCounters,     // Gold, energy and others are taken here, in the same frame in which it is their turn.
	PayItems,        // The server is asked to take them out of the bag.
	Request,         // The server is asked for what the deal is about.
	Fulfil,          // The player has what he was promised, as soon as its map stands. That is the end of the deal.
	GiveBack,        // In place of all that was still to come: what was paid comes back, as soon as its map stands.
};

struct Ledger::Entry {
	Kept::Deal deal; // as it is noted; its isAsked and isLooking only tell Load how far the question was

	// These end with the game.
	std::function<bool()> onPaid;
	Handler<bool> onEnd;
	Vec3 from{0};
	bool hasLooked = false; // nobody had done it before its request left, as far as the server's records can tell
	struct Patience {       // of a question that is refused, or ends in errors
		int refusals = 0, errors = 0;
		double pause = 0, until = 0; // seconds of real time

		void Pause();
	} patience;

	Step NextStep() const;
	// What the server has to do for it; nothing when the step needs no server.
	GSProto::CSMessage QuestionForServer() const;
	void EndStep();
	void ComeToNothing();
	// The server has taken something for it, or has to give diamonds that are owed: those insist. That does not go with
	// a lost garden.
	bool IsOwedByServer() const;
	// What it was begun for has gone with the screen or the game.
	bool IsForNobody() const { return deal.isForCaller && !onPaid && (!onEnd || onEnd.HasLostOwner()); }
};

struct Ledger::Question {
	// In their order, too. Whatever leaves is on this device's page before. So after a kill the first one begins anew,
	// and both others go on as the last one.
	enum Stage {
		Looks,  // Another device may have been quicker, and the records are asked first. The request has not left.
		Asks,   // The request has left, and its answer is on the way.
		Traces, // That answer is lost. The records tell what came of it; where there are none, it is asked once more.
	};

	explicit Question(EntryRef entry, Stage stage = Asks);

	EntryRef entry;
	GSProto::CSMessage request;
	const ServerTrace *trace; // none for what may be done twice
	Stage stage;
	double askedAt; // by real time
	// While it looks or traces:
	int tries = 0;         // to hear from the records
	int answersToSkip = 0; // to older questions for them

	// The server has records that tell what came of it. Else it is asked again as long as no answer comes.
	bool HasRecords() const;
	bool IsAnswer(const GSProto::SCMessage &message) const;
	bool IsForRecords(int command) const;
	// False when they have been asked too often.
	bool AskRecords(Stage stage);
};
