#pragma once

// Sells packs of diamonds.
class FenroBuyDiamondScript {
public:
	static void Open();
};
