// The part of ShopSystem for purchases with real money.

#include "core/AnalyticsManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "engine/Preferences.h"
#include "engine/services/Purchases.h"
#include "engine/services/SignIn.h"
#include "model/BagSystem.h"
#include "model/OncePack.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

namespace {
// Reports a purchase with the order that IAPTools has saved in the Preferences.
void ReportRevenue(const std::string &product)
{
	const std::string order = Preferences::GetText("orderSn"), currency = Preferences::GetText("isoCurrencyCode");
	const float price = Preferences::GetFloat("localizedPrice");
	AnalyticsManager::GetInstance().OnChargeSuccess(order, product,
		ShopFactory::GetInstance().StoreProductPrice(product) * 100, "USD",
		"Android_" + ShopFactory::productIDToShort(product));
	Service<SocialNetwork>().LogPurchase(price, currency);
	Service<SocialNetwork>().LogEvent("fb_mobile_purchase", price, {{"fb_currency", currency}});
}

// Marks a pack as bought until the account with the server's own mark comes, so that nobody pays twice.
void MarkAsOwned(const std::string &product)
{
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(product);
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	if (row && bag && row->mGameItem > 0 && !bag->GetItemInfo(row->mGameItem))
		bag->ChangeBagItemCount(row->mGameItem, 1);
}
}

void ShopSystem::OnBuyProduct(const GSProto::CMD_BUY_PRODUCT_SC &answer)
{
	const bool isOk = answer.iResult == 0;
	if (isOk) {
		MarkAsOwned(answer.strProductID);
		AnalyticsManager::GetInstance().Event("iap_purchase", answer.strProductID);
		if (BuildSystemConfig::BUILD_PHASE != "alpha" && BuildSystemConfig::BUILD_PHASE != "beta")
			ReportRevenue(answer.strProductID);
		if (Preferences::GetInt("FirstPurchase_IAP") == 0) {
			Preferences::SetInt("FirstPurchase_IAP", 1);
			AnalyticsManager::GetInstance().Event("first_interaction_iap");
		}
	}
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_BUY_PRODUCT_FINISH, EventArgs_Buy_Product_Finish{answer.strProductID, isOk});
}

void ShopSystem::OpenExtraDiamondGift()
{
	const Product *pack = Service<Purchases>().Find(OncePack::Diamonds.product);
	if (!OncePack::Diamonds.IsDue() || (pack && pack->isForLater))
		return;
	OncePack::Diamonds.NoteOffer();
	OfferWindow(enFuncName_FenroBuyLand, {OncePack::Diamonds.product});
}
