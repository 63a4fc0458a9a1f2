#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "engine/services/Purchases.h"

#include <string>
#include <string_view>

// The argument of EVENT_IAP_INIT: whether the shop for real money has opened.
struct EventArgs_IAP_Init {
	bool mSuccess = false;
	std::string mErrorMsg;
};

// Buys things for real money. The store takes the money and delivers a receipt, the game server checks the receipt, and
// then the player gets the goods. A receipt stays in the player's open deals (see Ledger.h) until the server has
// answered, and the store delivers it again until the order is confirmed. So nothing is lost, and nothing is given
// twice.
class IAPTools : public QVMonoSignleton<IAPTools> {
public:
	// Opens the shop, and raises EVENT_IAP_INIT with the result.
	void Init();
	bool mInited = false;

	// Buys a row of the table "Store". The icons of the goods will fly from `from`. EVENT_BUY_PRODUCT_FINISH is raised
	// when the purchase ends, perhaps much later.
	static void BuyProduct(const std::string &strStoreID, Vec3 from = {});
	void BuyProductByID(const std::string &productId, const std::string &price, const std::string &name, Vec3 from);
	// Called when a product is paid for, by the store or the channel's app, with the receipt.
	void ProcessPurchase(const std::string &productId, const std::string &receiptdata, const std::string &orderSn);
	bool PurchaseInProgress() const;

protected:
	void OnDestroyed() override;

private:
	void HandleStarted(Purchases &shop);
	void HandleFailed(Purchases::Refusal refusal);
	void HandleDelivered(Delivery &delivery);
	void HandlePurchaseFailed(const Product &product, const std::string &reason);

	Vec3 mFrom{0};

	DESCRIBED(IAPTools, Component)
};
