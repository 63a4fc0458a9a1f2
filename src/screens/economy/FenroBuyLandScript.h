#pragma once

#include <string>

// Offers one pack for real money: goods, or a piece of land.
class FenroBuyLandScript {
public:
	static void OpenByStoreID(const std::string &strStoreID, int iCountdown = 0);
	// As soon as no other window is open.
	static void OpenTask(const std::string &strStoreID, int iCountdown = 0);
};
