#pragma once

#include "core/QVMonoSignleton.h"

#include <string>
#include <string_view>

// Buys things for real money.
class IAPTools : public QVMonoSignleton<IAPTools> {
public:
	// So far nothing can be bought.
	void Init();
	bool mInited = false;

	// The player buys a product; the server's answers tell how it went.
	void BuyProductByID(const std::string &productId, const std::string &price, const std::string &name);
	// The server has the payment, or will never take it.
	void FinishPendingPurchase(const std::string &productId, bool isOk);

	// The last part of a product's name, and its whole name in this build. The tables may have an older one.
	static std::string productIDToShort(std::string_view productID);
	static std::string productIDToStore(std::string productID);

	DESCRIBED(IAPTools, Component)
};
