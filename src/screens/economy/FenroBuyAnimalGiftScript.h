#pragma once

#include <string>

// Offers a pack with a pet for a while.
class FenroBuyAnimalGiftScript {
public:
	static void Open(const std::string &strStoreID, int iCountdown = 0);
	// As soon as no other window is open.
	static void OpenTask(const std::string &strStoreID, int iCountdown = 0);
};
