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
	// False when the deed is no longer possible. Then the price comes back; if nothing was paid, the gift still comes.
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
	// What the server is asked for. When it refuses, the price comes back.
	GSProto::CSMessage request = {};
	// Counters, diamonds, elements. What the server itself adds to the account does not belong here.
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
	// What the server adds to the account for this request, where the request itself does not tell.
	Awards serverGives = {};
	// Where elements are placed and the deed happens; by default the map where the player is.
	std::optional<eMapMode> map = {};
	Vec3 from{0}; // icons fly from there

	// What the price is paid for when that happens at once and is not saved: a box opens, the night ends. False when it
	// is no longer possible; then the price comes back, as it does after an exception or a restart.
	std::function<bool()> onPaid = {};

	// Tells the screen whether the deal succeeded. Not called after a restart: a price that was paid for nothing else
	// comes back then.
	Handler<bool> onEnd = {};
};

// The one keeper of all that is paid, bought or given:
//
//     Ledger::Begin({.price = {gold}, .request = purchase, .gift = {element}});
//
// A deal resumes where it stopped when the connection, the game or the server breaks. Before any request is sent, the
// deal is saved on this device, in one step with the board and the counters (see BoardSession). Deals ask the server
// one after the other; when an answer is lost, the server's records tell what happened (see ServerTraces.h).
class Ledger : public QVMonoSignleton<Ledger> {
public:
	static void Begin(const Deal &deal);
	// The server counts the diamonds, so giving them takes a request, too. With isOwed, a deal owes them, and they come
	// even when the garden of another device replaces this one. All others were earned in this garden and are lost with
	// it: the player will reach the same level again.
	static void GiveDiamonds(int count, bool isOwed = false);
	// Gives elements while no board can take them; they come as soon as their map is shown.
	static void GiveLater(const Deal::Awards &elements, Vec3 from);
	static bool IsUnderway(const std::string &once);
	// Whether a deal with this `once` would be ignored now. Ask before you give anything outside the deal.
	static bool IsTooSoon(const std::string &once);
	// Whether the server has yet to do its part for a deal whose `once` begins like this. A deal that only waits for
	// its map does not count, as that may take long.
	static bool IsAnyUnconfirmed(std::string_view beginningOfOnce);

	// Whether the ledger requests these records to learn what became of a request: no window should open for them.
	static bool IsAskingFor(int records);
	// Whether a request of the ledger is unanswered. The ledger itself deals with errors then.
	static bool IsAsking() { return GetInstance().mQuestion != nullptr; }
	// How much of a counter the deals under way have yet to take.
	int SetAside(int counter) const;
	// To be called when all screens close. They hear that their deals have failed. A deal that has more to do than to
	// answer a screen goes on; of any other the price comes back.
	void ForgetCallers();

	// For BoardSession, which sends the requests, and saves the deals on this device's page of unsaved things.
	bool IsEmpty() const { return mEntries.empty(); }
	// The next request to the server; none while the last one is unanswered. Save the page before you send it.
	std::optional<GSProto::CSMessage> Next();
	void Note(Kept::Unsaved &page) const;
	// Replaces all deals by those on the page.
	void Load(const Kept::Unsaved &page);
	// After a new sign-in: the server may or may not have carried out what was asked over the old connection.
	void Lose();
	// The map on which the player is, and whether elements can be placed there now. `until` is when a festival's map
	// closes, by the server's clock in seconds.
	void SetMap(eMapMode map, std::int64_t until, bool isStanding);
	// The player has played on another device since this one's last visit, and may have taken a reward there. If
	// unsaved changes of this device's garden were lost by that, deals that the server has not heard of yet are dropped
	// with them, except purchases for real money and idempotent requests.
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
	std::shared_ptr<Kept::Figures> mFigures;       // of the account, as last heard
	std::string mLastOnce;                         // of the last deal that began, and when
	double mLastAt = 0;
	eMapMode mMap = eMM_MainGame;
	std::int64_t mUntil = 0;
	bool mIsStanding = false;

	DESCRIBED(Ledger, Component)
};
