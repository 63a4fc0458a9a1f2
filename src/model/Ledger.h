#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "garden/MapMode.h"
#include "records/gs_message.h"
#include "records/gs_shared.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Kept {
struct Deal;
struct Figures;
struct Unsaved;
}
struct Price;

// What a deal does at its end besides giving things, such as beginning an order. It is a constant with a unique name,
// by which a saved deal finds it after a restart:
//
//     const Deed beginOrder("begin order", [](const std::string &order) { return Begin(TryReadInt(order)); });
struct Deed {
	// Returns false when the deed is no longer possible. Then the price comes back; if nothing was paid, the gift still
	// comes.
	using Happening = bool (*)(const std::string &about);
	// OnItsMap: only on the map for which the deal was begun. Anywhere: on whichever map the player is, as the deed
	// concerns only the player.
	enum Place { OnItsMap, Anywhere };
	Deed(const char *name, Happening happen, Place place = OnItsMap);
	Deed(const Deed &) = delete;

	const char *name;
	Happening happen;
	Place place;
};

// A transaction that happens exactly once, and as a whole: first the price is taken, then the server is asked, then the
// player gets the gift. Fill in only the fields that you need.
struct Deal {
	using Awards = std::vector<GSProto::AwardUnit>;

	// Gold, diamonds, other counters, items from the bag. A player who lacks gold can buy it for diamonds; for anything
	// else he is told what is missing.
	Awards price = {};
	// The request to the server, if any. When the server refuses it, the price comes back.
	GSProto::CSMessage request = {};
	// What the player gets: counters, diamonds, elements. Leave out what the server itself adds to the account.
	Awards gift = {};
	// What else happens at the end, and the argument for it.
	const Deed *deed = nullptr;
	std::string about = {};

	// Keeps a button that is pressed twice from beginning two deals: a second one with the same text is ignored while
	// the first is under way, and for half a second after its beginning.
	std::string once = {};
	// The player is entitled to the gift: if the server refuses, the request is retried after growing pauses, for some
	// two minutes.
	bool insists = false;
	// What the player gave up before the deal began, such as combined elements. It comes back with the price.
	Awards handedOver = {};
	// What the server adds to the account for this request, if the request itself does not say so.
	Awards serverGives = {};
	// Where elements are placed and the deed happens; by default the map where the player is.
	std::optional<eMapMode> map = {};
	Vec3 from{0}; // icons fly from there

	// Called when the price is paid, to do at once what it was paid for, such as opening a box. This is not saved.
	// Returns false when it is no longer possible; then the price comes back, as it does after an exception or a
	// restart.
	std::function<bool()> onPaid = {};

	// Tells the screen whether the deal succeeded. Not called after a restart: a price that was paid only for what the
	// screen does here then comes back.
	Handler<bool> onEnd = {};
};

// Handles every deal in which something is paid for, bought or given:
//
//     Ledger::Begin({.price = {gold}, .request = purchase, .gift = {element}});
//
// A deal resumes where it stopped when the connection, the game or the server breaks. Before any request is sent, the
// deal is saved on this device, in one step with the board and the counters (see BoardSession). Deals ask the server
// one after the other; when an answer is lost, the server's records tell what happened (see ServerTraces.h).
class Ledger : public QVMonoSignleton<Ledger> {
public:
	static void Begin(const Deal &deal);
	// Gives diamonds. As the server counts them, this takes a request. With isOwed, they come even when the garden
	// of another device replaces this one. Others were earned in this garden and are lost with it: the player will
	// reach the same level again.
	static void GiveDiamonds(int count, bool isOwed = false);
	// Gives elements while no board can take them: they appear as soon as their map is shown.
	static void GiveLater(const Deal::Awards &elements, Vec3 from);
	// Returns whether a deal with this `once` is under way.
	static bool IsUnderway(const std::string &once);
	// Returns whether a deal with this `once` would be ignored now. Ask before you give anything outside the deal.
	static bool IsTooSoon(const std::string &once);
	// Returns whether the server has yet to do its part for a deal whose `once` begins like this. A deal that only
	// waits for its map does not count, as that may take long.
	static bool IsAnyUnconfirmed(std::string_view beginningOfOnce);

	// Returns whether the ledger has requested these records to learn what became of a request: no window should open
	// for them.
	static bool IsAskingFor(int records);
	// Returns whether a request of the ledger is unanswered. The ledger itself deals with errors then.
	static bool IsAsking() { return GetInstance().mQuestion != nullptr; }
	// Returns how much of a counter the deals under way have yet to take.
	int SetAside(int counter) const;
	// To be called when all screens close. Tells them that their deals have failed. A deal that does more than answer a
	// screen goes on; for any other, the price comes back.
	void ForgetCallers();

	// For BoardSession, which sends the requests, and saves the deals on this device's page of unsaved things.
	bool IsEmpty() const { return mEntries.empty(); }
	// Returns the next request to the server; nothing while the last one is unanswered. Save the page before you send
	// it.
	std::optional<GSProto::CSMessage> Next();
	// Writes all deals to the page.
	void Note(Kept::Unsaved &page) const;
	// Replaces all deals by those on the page.
	void Load(const Kept::Unsaved &page);
	// To be called after a new sign-in: the server may or may not have carried out what was asked over the old
	// connection.
	void Lose();
	// Sets the map on which the player is, and whether elements can be placed there now. `until` is when a festival's
	// map closes, by the server's clock in seconds.
	void SetMap(eMapMode map, std::int64_t until, bool isStanding);
	// To be called when the player has played on another device since this one's last visit, where he may have taken a
	// reward. If unsaved changes of this device's garden were lost by that, deals that the server has not heard of yet
	// are dropped with them, except purchases for real money, diamonds that are owed, and idempotent requests.
	void HearOfOthers(bool isGardenLost);
	// To be called whenever the server sends the account.
	void HearAssets(const GSProto::AccountAssets &assets);

protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnDestroyed() override;

private:
	// See LedgerEntry.h.
	enum class Step;
	struct Entry;
	struct Question;
	using EntryRef = std::shared_ptr<Entry>;

	void Add(const Deal &deal, const Price &price);
	EntryRef Add(Entry entry);
	int NewKey() const;
	void GoOn(const EntryRef &entry);
	bool IsAtServer(const EntryRef &entry) const;
	bool IsMapGone(const Kept::Deal &deal) const;
	void LeaveMap(Entry &entry);
	bool CanFinish(const Kept::Deal &deal) const;
	void Finish(const EntryRef &entry);
	static void GiveBack(const std::string &paid);
	void Refuse(const EntryRef &entry);
	void Drop(const EntryRef &entry);

	// LedgerQuestions.cpp
	void OnConnectionChanged(bool) { mIsOnline = false; }
	void OnReceive(const GSProto::SCMessage &message);
	bool IsForEarlierDeal(const GSProto::SCMessage &message);
	void AskAgain();
	void HearRecords(const GSProto::SCMessage &records);
	void GiveUpRecords();
	void Retry();
	void EndQuestion(bool isDone);

	std::vector<EntryRef> mEntries;                // deals under way, the oldest one first
	std::shared_ptr<Question> mQuestion;           // the request that is unanswered, if any
	std::vector<std::shared_ptr<Question>> mAsked; // unanswered on this connection, and without records
	bool mIsOnline = true;                         // signed in on the current connection
	std::shared_ptr<Kept::Figures> mFigures;       // the account's figures, as last received
	std::string mLastOnce;                         // `once` of the last deal that began
	double mLastAt = 0;                            // when that deal began, in real time
	eMapMode mMap = eMM_MainGame;
	std::int64_t mUntil = 0;
	bool mIsStanding = false;

	DESCRIBED(Ledger, Component)
};
