#pragma once

// The state of the gifts for seven days of daily tasks. It is saved in some bits of PlayInfoData::mGuideStep.
struct DailyTaskState {
	static constexpr int Days = 7;
	static constexpr int Taken = 64; // today's gift is taken
	static constexpr int Bits = 7 << 8 | Taken | 128;

	int iDay = 0;       // how many gifts were taken before today's
	bool isGet = false; // whether today's gift is taken
	bool isRed = false; // whether today's gift can be taken

	static DailyTaskState In(int guideStep)
	{
		return {
			.iDay = guideStep >> 8 & 7, .isGet = bool(guideStep & Taken), .isRed = (guideStep & (Taken | 128)) == 128};
	}
	// Joins two copies of the guide steps, such as the server's and this game's, bit by bit. The gifts in `other` only
	// count when it is on the same day, or on the next one after a gift that was taken. An `other` of 0 belongs to a
	// game that has just started, and is ignored.
	static int Join(int guideStep, int other)
	{
		const DailyTaskState own = In(guideStep), its = In(other);
		if (own.isGet && other != 0 && its.iDay == (own.iDay + 1) % Days)
			guideStep &= ~Bits;
		else if (its.iDay != own.iDay)
			other &= ~Bits;
		return guideStep | other;
	}
	// Returns the next state, given whether all of the current tasks are done. When there are new ones after a gift was
	// taken, the next day begins; after the last day comes the first.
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
