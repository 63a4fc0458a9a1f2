#include "ui/Countdown.h"

#include "core/ServerClock.h"
#include "engine/Object.h"

#include <algorithm>

DESCRIBE(Countdown)

Countdown &Countdown::Of(const Component &part)
{
	return part.GetObject().GetOrAdd<Countdown>();
}

void Countdown::Run(int seconds, Handler<int> tell)
{
	constexpr float often = 0.1f; // no second is seen late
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
}

void Countdown::Stop()
{
	CancelCalls<&Countdown::Look>();
	mIsDaily = false;
}

void Countdown::Look()
{
	const int left = std::max(0, mEnd - ServerClock::GetServerTimeS());
	if (left == mTold)
		return;
	mTold = left;
	if (left == 0 && mIsDaily)
		mEnd = ServerClock::GetServerTimeS() + ServerClock::GetTimeToMidnightS();
	else if (left == 0)
		Stop(); // the handler may begin anew
	mTell(left);
}
