#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <cstdint>

// Tells whoever shows it how long something still lasts. It asks the server's clock each time, as the board and the
// server do, so it is right at once when the game comes back from a pause:
//
//     Countdown::Of(*mLabelTime).Run(seconds, Bind<&Offer::ShowTime>(this));
class Countdown : public Component {
public:
	// That of a label, a cell or a window, which it ends with.
	static Countdown &Of(const Component &part);

	// From now on, in place of what was counted before. The handler hears the seconds that are left: within this call,
	// with each second, and 0 at the end, once.
	void Run(int seconds, Handler<int> tell);
	// The same to midnight, and then to the next one: the handler hears 0 when a new day has begun.
	void RunToMidnight(Handler<int> tell);
	void Stop();

private:
	int Left();
	void Look();

	std::int64_t mEnd = 0; // by the server's clock
	int mTold = 0;
	bool mIsDaily = false;
	int mDay = 0; // by the clock on its wall
	Handler<int> mTell;

	DESCRIBED(Countdown, Component)
};
