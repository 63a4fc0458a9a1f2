#pragma once

#include "records/gs_login.h"
#include "records/gs_message.h"
#include "records/gs_shared.h"
#include "server/GameServer.h"
#include "server/Line.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <utility>
#include <vector>

// The home server on a connection that makes trouble when a test wants it. Each function returns when it is in effect.
class TroubledServer : public GameServer {
public:
	explicit TroubledServer(const Settings &settings)
		: TroubledServer(settings, std::make_shared<Troubles>(settings.clock))
	{
	}

	// Says no to the next request with this command number, and does nothing of what it asks for.
	void RefuseNext(int command)
	{
		Do([&] { mTroubles->refused.insert(command); });
	}
	// Carries out these requests, but holds back the answers until they are released.
	void HoldAnswers(int command)
	{
		Do([&] { mTroubles->held.insert(command); });
	}
	void ReleaseAnswers()
	{
		Do([&] {
			mTroubles->held.clear();
			for (auto &send : std::exchange(mTroubles->heldAnswers, {}))
				send();
		});
	}
	// From now on each answer takes this many milliseconds, by the server's clock; 0 for the usual connection.
	void DelayAnswers(int milliseconds)
	{
		Do([&] {
			mTroubles->delay = milliseconds;
			mTroubles->SendLate();
		});
	}
	// Sends the delayed answers whose time has come.
	void SendLate()
	{
		if (mTroubles->delay > 0)
			Do([&] { mTroubles->SendLate(); });
	}
	// After this many more requests, the next one breaks the connection that it comes from.
	void BreakLine(int requests, Line::Fate how)
	{
		Do([&] { mTroubles->nextBreak = {requests, how}; });
	}
	bool IsBreaking()
	{
		bool is = false;
		Do([&] { is = mTroubles->nextBreak.has_value(); });
		return is;
	}
	// The next log-in gets a new account, whatever it asks for.
	void ForgetNextLogIn()
	{
		Do([&] { mTroubles->isNextForgotten = true; });
	}
	// After this many more requests, the server ignores all others, as if it had died, until Stop and Start.
	void HearOnly(int requests)
	{
		Do([&] { mTroubles->requestsLeft = requests; });
	}
	// Whether a request with this number, which is no command of the game, has arrived. It does nothing else.
	bool HasRead(int mark)
	{
		bool has = false;
		Do([&] { has = mTroubles->mark == mark; });
		return has;
	}
	static constexpr int FirstMark = 1'000'000; // no command of the game

	void Stop()
	{
		GameServer::Stop();
		Do([&] { mTroubles->requestsLeft.reset(); });
	}

private:
	struct Troubles : Line {
		explicit Troubles(std::function<std::int64_t()> clock) : clock(std::move(clock)) {}

		Fate FateOf(GSProto::CSMessage &request, const std::shared_ptr<const void> &player) override
		{
			if (request.iCmd >= FirstMark) {
				mark = request.iCmd;
				return Unnoticed;
			}
			if (unheard.contains(player) || (requestsLeft && (*requestsLeft)-- <= 0))
				return Unnoticed;
			if (nextBreak && nextBreak->first-- == 0) {
				unheard.insert(player);
				const Fate fate = nextBreak->second;
				nextBreak.reset();
				return fate;
			}
			if (request.reqAuth && std::exchange(isNextForgotten, false))
				request.reqAuth->accountInfo = GSProto::GameAccount();
			const auto refusal = refused.find(request.iCmd);
			if (refusal == refused.end())
				return Answered;
			refused.erase(refusal);
			return Refused;
		}

		void Carry(int command, const std::function<void()> &send) override
		{
			if (held.contains(command))
				heldAnswers.push_back(send);
			else if (delay > 0)
				lateAnswers.emplace_back(clock() + delay, send);
			else
				send();
		}

		void SendLate()
		{
			while (!lateAnswers.empty() && (delay == 0 || lateAnswers.front().first <= clock())) {
				lateAnswers.front().second();
				lateAnswers.pop_front();
			}
		}

		const std::function<std::int64_t()> clock;
		std::multiset<int> refused;
		std::set<int> held;
		std::vector<std::function<void()>> heldAnswers;
		std::deque<std::pair<std::int64_t, std::function<void()>>> lateAnswers; // with the times at which they arrive
		int delay = 0;
		int mark = 0; // the last one that was read
		bool isNextForgotten = false;
		std::optional<int> requestsLeft;
		std::optional<std::pair<int, Fate>> nextBreak; // after this many requests
		std::set<std::weak_ptr<const void>, std::owner_less<>> unheard;
	};

	TroubledServer(const Settings &settings, const std::shared_ptr<Troubles> &troubles)
		: GameServer(settings, troubles), mTroubles(troubles)
	{
	}

	const std::shared_ptr<Troubles> mTroubles;
};
