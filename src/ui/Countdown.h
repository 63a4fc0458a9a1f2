#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <cstdint>

// Tells its handler how long something still lasts. It reads the server's clock each time, as the board and the server
// do, so it is right at once after a pause of the game:
//
//     Countdown::Of(*mLabelTime).Run(seconds, Bind<&Offer::ShowTime>(this));
class Countdown : public Component {
public:
	// Returns the countdown of a label, a cell or a window, made when there is none yet. It ends when its object is
	// destroyed.
	static Countdown &Of(const Component &part);

	// Starts the countdown, in place of an earlier one. The handler gets the seconds that are left: within this call,
	// then each second, and once 0 at the end.
	void Run(int seconds, Handler<int> tell);
	// Counts down to midnight, day after day. The handler gets 0 when a new day has begun.
	void RunToMidnight(Handler<int> tell);
	void Stop();

private:
	int Left();
	void Look();

	std::int64_t mEnd = 0; // when the countdown ends, by the server's clock
	int mTold = 0;
	bool mIsDaily = false;
	int mDay = 0; // the day when the time was last read, by the server's wall clock
	Handler<int> mTell;

	DESCRIBED(Countdown, Component)
};
