#pragma once

#include "garden/rules/Board.h"

#include <cstdint>

// What EVENT_UI_WORKERS_REFRESH carries: how many workers are busy, and how many there are.
struct EventArgs_UIWorkersRefresh {
	int iWorkingValue;
	int iMaxValue;
};

// The workers who build on the home map. Two of them are always there; a third can be bought and a fourth be given,
// each for some time.
class BoardWorkers {
public:
	static BoardWorkers &GetInstance();

	int Max() const;
	int GiftWorkerLeftTime() const; // seconds
	int PurchasedWorkerLeftTime() const;
	// Reads from the bag how long the bought and the given worker stay.
	void ReadBag();

	// Counts the workers who are not free: those that still stand on the board as an element, and one for each building
	// site that needs one.
	static int CountBusy(const Board &board);

private:
	std::int64_t mBoughtUntil = 0; // server time in seconds
	std::int64_t mGiftUntil = 0;
};
