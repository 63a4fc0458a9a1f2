#pragma once

#include <string>

// Offers the pack for new players for a while.
class FenroBuyNewPlayerGiftScript {
public:
	static void Open(const std::string &strStoreID, int iCountdown = 0);
	// As soon as no other window is open.
	static void OpenTask(const std::string &strStoreID, int iCountdown = 0);
};
