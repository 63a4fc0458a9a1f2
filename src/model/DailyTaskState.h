#pragma once

// The row of gifts for seven days of daily tasks. It is kept in some bits of PlayInfoData::mGuideStep.
struct DailyTaskState {
	static constexpr int Days = 7;
	static constexpr int Taken = 64; // today's gift is taken
	static constexpr int Bits = 7 << 8 | Taken | 128;

	int iDay = 0;       // gifts taken before today's
	bool isGet = false; // today's is taken
	bool isRed = false; // today's can be taken

	static DailyTaskState In(int guideStep)
	{
		return {
			.iDay = guideStep >> 8 & 7, .isGet = bool(guideStep & Taken), .isRed = (guideStep & (Taken | 128)) == 128};
	}
	// Joins what two sides know, bit by bit. The other side's days only count when it is on the same day, or on the
	// next one after a present that was taken. An `other` of 0 is of a game that has just started, and says nothing.
	static int Join(int guideStep, int other)
	{
		const DailyTaskState own = In(guideStep), its = In(other);
		if (own.isGet && other != 0 && its.iDay == (own.iDay + 1) % Days)
			guideStep &= ~Bits;
		else if (its.iDay != own.iDay)
			other &= ~Bits;
		return guideStep | other;
	}
	// The state when all tasks are done, or when there are some to do. The next day begins with new tasks, once the
	// present of the last one is taken; after the last day comes the first.
	DailyTaskState With(bool isAllDone) const
	{
		DailyTaskState next = *this;
		if (!isAllDone && (isGet || iDay >= Days))
			next = {.iDay = iDay + 1 < Days ? iDay + 1 : 0};
		next.isRed = isAllDone && !next.isGet;
		return next;
	}
	int Into(int guideStep) const
	{
		return (guideStep & ~Bits) | (iDay & 7) << 8 | (isGet ? Taken : 0) | (isRed ? 128 : 0);
	}
};
