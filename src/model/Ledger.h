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

// What a deal can end with when it is more than a gift, such as an order that begins. It is a constant with a name, by
// which a deal finds it again after a restart:
//
//     const Deed beginOrder("begin order", [](const std::string &order) { return Begin(TryReadInt(order)); });
struct Deed {
	// False when it cannot happen any more. Then the price comes back; where nothing was paid, the gift comes alone.
	using Happening = bool (*)(const std::string &about);
	// Where it happens: on the map where the player was, or wherever he is now, for it is his and not the map's.
	enum Place { OnItsMap, Anywhere };
	Deed(const char *name, Happening happen, Place place = OnItsMap);
	Deed(const Deed &) = delete;

	const char *name;
	Happening happen;
	Place place;
};

// Something that happens once and whole: first the price is taken, then the server is asked, then the player has what
// was promised. Name what you need, and leave out the rest.
struct Deal {
	using Awards = std::vector<GSProto::AwardUnit>;

	// Gold, diamonds, other counters, things in the bag. Who has too little is told so, or offered it for diamonds.
	Awards price = {};
	// What the server is asked for. When it refuses, the price comes back.
	GSProto::CSMessage request = {};
	// Counters, diamonds, elements. What the server itself adds to the account does not belong here.
	Awards gift = {};
	// What else happens, on the map where the player was, and to what.
	const Deed *deed = nullptr;
	std::string about = {};

	// A second deal with the same word does not begin while the first is under way, nor right after its beginning: a
	// button was pressed twice.
	std::string once = {};
	// The player has a right to it: a server that refuses is asked again, after pauses that grow.
	bool insists = false;
	// What the player has given for it already. It comes back with the price.
	Awards handedOver = {};
	// What the request adds to the account, if its command does not say that.
	Awards serverGives = {};
	// Where elements and the deed belong; else the map where the player is.
	std::optional<eMapMode> map = {};
	Vec3 from{0}; // icons fly from there

	// What a price alone is paid for, when it happens at once and has no record of its own: a box opens, the night
	// ends. False when it is too late for that; then the price comes back, as after a failure or a restart.
	std::function<bool()> onPaid = {};

	// For what the screen shows. After a restart nobody hears it; so if it is all that a price is paid for, the price
	// comes back then.
	Handler<bool> onEnd = {};
};

// The one keeper of all that is paid, bought or given:
//
//     Ledger::Begin({.price = {gold}, .request = purchase, .gift = {element}});
//
// A deal goes on where it was, whatever breaks meanwhile: the connection, the game, the server. It is noted on this
// device in one step with the board and the counters, before anything leaves (see BoardSession). Deals ask the server
// one after the other, and an answer that was lost is read from the server's records (see ServerTraces.h).
class Ledger : public QVMonoSignleton<Ledger> {
public:
	static void Begin(const Deal &deal);
	// Diamonds are the server's to count, so giving them takes a question, too. What a deal owes comes whatever becomes
	// of the garden. All others were earned there and go with it: a level that is lost is reached again.
	static void GiveDiamonds(int count, bool isOwed = false);
	// Elements for which there is no board now. They come when the map stands again.
	static void GiveLater(const Deal::Awards &elements, Vec3 from);
	static bool IsUnderway(const std::string &once);
	// Whether a deal with this word would not begin now. Ask before you give something beside it.
	static bool IsTooSoon(const std::string &once);
	// Whether the server has still to do its part for a deal whose word begins so. One that only waits for its map does
	// not count: that may take long.
	static bool IsAnyUnconfirmed(std::string_view beginningOfOnce);

	// The next answer with this command only tells the ledger what has happened; no window opens for it.
	static bool IsAskingFor(int records);
	// A question has left. What it comes to is told when it is known, and nobody needs to try again before.
	static bool IsAsking() { return GetInstance().mQuestion != nullptr; }
	// Of a counter, what deals under way will take.
	int SetAside(int counter) const;
	// The screens that were buying something are gone.
	void ForgetCallers();

	// For the session, which sends and notes.
	bool IsEmpty() const { return mEntries.empty(); }
	// The next question for the server, once the last one is answered. Note it, then send it.
	std::optional<GSProto::CSMessage> Next();
	void Note(Kept::Unsaved &page) const;
	// Takes the place of all that was there.
	void Load(const Kept::Unsaved &page);
	// A new connection: what was asked over the old one has happened or not.
	void Lose();
	// The map on which the player is, and whether it can take something. That of a festival is there until its end, by
	// the server's clock in seconds.
	void SetMap(eMapMode map, std::int64_t until, bool isStanding);
	// Somebody has played elsewhere since, and may have been quicker with a reward. If something of this device's
	// garden was lost by that, what the server has not been asked for yet goes with it.
	void HearOfOthers(bool isGardenLost);
	// The server's account, whenever it comes.
	void HearAssets(const GSProto::AccountAssets &assets);

protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnDestroyed() override;

private:
	// LedgerEntry.h: where a deal stands, and what a kill does at each step.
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

	std::vector<EntryRef> mEntries;                // in the order of their beginning
	std::shared_ptr<Question> mQuestion;           // none when the server has answered all
	std::vector<std::shared_ptr<Question>> mAsked; // on this connection, without records or an answer so far
	bool mIsOnline = true;                         // signed in on the connection that there is
	std::shared_ptr<Kept::Figures> mFigures;
	std::string mLastOnce; // of the last deal that began, and when
	double mLastAt = 0;
	eMapMode mMap = eMM_MainGame;
	std::int64_t mUntil = 0;
	bool mIsStanding = false;

	DESCRIBED(Ledger, Component)
};
