#include "board/SaveSchedule.h"

#include <algorithm>
#include <utility>

namespace {
constexpr double LongestWait = 10; // for an answer
constexpr double FirstPause = 1;
constexpr double LongestPause = 60;
}

std::optional<int> SaveSchedule::Begin(double now)
{
	if (mUnderway) {
		if (now - mSince < LongestWait)
			return {};
		Fail(now);
	}
	if (!mDue || now < mNotBefore)
		return {};
	mUnderway = mDue & -mDue;
	mDue &= ~mUnderway;
	mSince = now;
	return mUnderway;
}

void SaveSchedule::End(int kind, bool isSaved, double now)
{
	if (!kind || kind != mUnderway)
		return;
	if (!isSaved)
		return Fail(now);
	mUnderway = 0;
	mPause = 0;
}

void SaveSchedule::Fail(double now)
{
	mDue |= std::exchange(mUnderway, 0);
	mPause = std::clamp(mPause * 2, FirstPause, LongestPause);
	mNotBefore = now + mPause;
}

void SaveSchedule::Lose()
{
	mDue |= std::exchange(mUnderway, 0);
	mPause = mNotBefore = 0;
}
