#pragma once

#include "ui/MessageBoxData.h"

// Offers the gold that is missing for diamonds.
class FenroGoldMesssageBoxScript {
public:
	// Yes when the player takes the offer and has the diamonds; taking them is the caller's part.
	static void Open(int num, const OnEventCallBack &callback);
	static void Close() {}
};
