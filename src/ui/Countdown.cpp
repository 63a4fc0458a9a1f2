#include "ui/Countdown.h"

#include "core/ServerClock.h"
#include "engine/Object.h"

#include <utility>

DESCRIBE(Countdown)

namespace {
int Today()
{
	return int(ServerClock::GetWallTimeS() / ServerClock::Day);
}
}

Countdown &Countdown::Of(const Component &part)
{
	return part.GetObject().GetOrAdd<Countdown>();
}

void Countdown::Run(int seconds, Handler<int> tell)
{
	constexpr float often = 0.1f; // often enough that no second is shown late
	Stop();
	mEnd = ServerClock::GetServerTimeS() + seconds;
	mTold = -1;
	mTell = std::move(tell);
	CallEvery<&Countdown::Look>(often, often);
	Look();
}

void Countdown::RunToMidnight(Handler<int> tell)
{
	Run(ServerClock::GetTimeToMidnightS(), std::move(tell));
	mIsDaily = true;
	mDay = Today();
}

void Countdown::Stop()
{
	CancelCalls<&Countdown::Look>();
	mIsDaily = false;
}

// Returns the seconds that are left. Midnight is looked up each time, as it moves with summer time, and when the player
// travels.
int Countdown::Left()
{
	if (!mIsDaily)
		return ServerClock::SecondsUntil(mEnd);
	return std::exchange(mDay, Today()) < Today() ? 0 : ServerClock::GetTimeToMidnightS();
}

void Countdown::Look()
{
	const int left = Left();
	if (left == mTold)
		return;
	mTold = left;
	if (left == 0 && !mIsDaily)
		Stop(); // before the call, as the handler may start a new countdown
	mTell(left);
}
