#include "garden/SaveSchedule.h"

#include <algorithm>
#include <utility>

namespace {
// Seconds after which a save without an answer counts as failed. A silent connection is closed earlier, so a late
// answer is never taken for the answer to the next save.
constexpr double LongestWait = 20;
constexpr double FirstPause = 1;
constexpr double LongestPause = 60;
}

int SaveSchedule::Begin(double now, int allowed)
{
	if (IsUnderway() && now - mSince < LongestWait)
		return 0;
	End(mUnderway & ~NeverAnswered, false, now);
	int kinds = 0;
	for (std::size_t kind = 0; kind < mPauses.size(); kind++)
		if (mDue & allowed & 1 << kind && mPauses[kind].end <= now)
			kinds |= 1 << kind;
	mDue &= ~kinds;
	mUnderway |= kinds;
	mSince = now;
	return kinds;
}

void SaveSchedule::End(int kinds, bool isSaved, double now)
{
	kinds &= mUnderway;
	mUnderway &= ~kinds;
	for (std::size_t kind = 0; kind < mPauses.size(); kind++) {
		if (!(kinds & 1 << kind))
			continue;
		Pause &pause = mPauses[kind];
		pause.length = isSaved ? 0 : std::clamp(pause.length * 2, FirstPause, LongestPause);
		pause.end = now + pause.length;
	}
	if (!isSaved)
		mDue |= kinds;
}

void SaveSchedule::Forget(int kinds)
{
	mDue &= ~kinds;
	mUnderway &= ~kinds;
}

void SaveSchedule::Lose()
{
	mDue |= std::exchange(mUnderway, 0);
	mPauses = {};
}
