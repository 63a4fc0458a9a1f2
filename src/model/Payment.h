#pragma once

#include "board/BoardCounters.h"
#include "engine/Handler.h"
#include "engine/PerRun.h"
#include "records/gs_shared.h"
#include "ui/MessageBoxData.h"

#include <map>
#include <memory>
#include <vector>

// A price that the player is paying. First all of it is tested: who lacks gold may have it for diamonds, who lacks
// anything else is told so. Then the server takes the diamonds, and once it has, the board's counters go down. It ends
// exactly once, with all of it paid or nothing.
class Payment : public std::enable_shared_from_this<Payment> {
public:
	// `done` hears whether all was paid, at once or later. Of several lines of diamonds only the first one counts.
	static void Begin(const std::vector<GSProto::AwardUnit> &costs, Handler<bool> done);
	// The server has taken the diamonds for which it was asked under this key, or has refused.
	static void OnDiamondsAnswered(int key, bool isTaken);
	// The screens that were buying something are gone. Nothing is paid, and diamonds that the server turns out to have
	// taken come back.
	static void GiveUpAll();

private:
	struct Line {
		ePropId counter;
		int amount;
	};

	void Read(const std::vector<GSProto::AwardUnit> &costs);
	void Test();
	bool HasDiamonds();
	int Missing(const Line &line) const;
	void OfferGold(Line &line, int missing);
	void TakeDiamonds();
	void TakeRest();
	void End(bool isPaid);

	std::vector<Line> mLines; // what the board's counters give, one line a counter
	int mDiamonds = 0;
	Handler<bool> mDone;
	bool mIsGivenUp = false;

	// The one that offers gold. There is one box for it, which keeps the payment.
	inline static PerRun<std::weak_ptr<Payment>> asking;
	// Those that wait for the server.
	inline static PerRun<std::map<int, std::shared_ptr<Payment>>> costDiamondDic;
};
