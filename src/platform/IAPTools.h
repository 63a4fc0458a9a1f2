#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "engine/services/Purchases.h"

#include <string>
#include <string_view>

// What EVENT_IAP_INIT carries: the shop for real money has opened, or has not.
struct EventArgs_IAP_Init {
	bool mSuccess = false;
	std::string mErrorMsg;
};

// Buys things for real money. The store takes the money and hands over a receipt; the game server checks it; then the
// player has the goods. A receipt stays with the player's open deals (see Ledger.h) until the server has answered, and
// the store delivers it again until it hears of that, so nothing is lost and nothing comes twice.
class IAPTools : public QVMonoSignleton<IAPTools> {
public:
	// Opens the shop. EVENT_IAP_INIT tells how that went.
	void Init();
	bool mInited = false;

	// Buys a row of the table "Store". The goods will fly from `from`. EVENT_BUY_PRODUCT_FINISH tells how the purchase
	// ends, perhaps much later.
	static void BuyProduct(const std::string &strStoreID, Vec3 from = {});
	void BuyProductByID(const std::string &productId, const std::string &price, const std::string &name, Vec3 from);
	// A product is paid for: the store or the channel's app says so, with its receipt.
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
