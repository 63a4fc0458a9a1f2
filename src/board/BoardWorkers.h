#pragma once

#include "garden/rules/Board.h"

#include <cstdint>

// What EVENT_UI_WORKERS_REFRESH carries.
struct EventArgs_UIWorkersRefresh {
	int iWorkingValue;
	int iMaxValue;
};

// Who builds on the home map. Two workers are always there; one more can be bought and one be given, each for a time.
class BoardWorkers {
public:
	static BoardWorkers &GetInstance();

	int Max() const;
	int GiftWorkerLeftTime() const; // seconds
	int PurchasedWorkerLeftTime() const;
	// Reads from the bag until when the two others stay.
	void ReadBag();

	// All who have something to do: workers that stand on the board as figures, and one for each job that needs one.
	static int CountBusy(const Board &board);

private:
	std::int64_t mBoughtUntil = 0; // server time in seconds
	std::int64_t mGiftUntil = 0;
};
