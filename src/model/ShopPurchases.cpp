// The part of ShopSystem that is about real money.

#include "config/LocManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/TimeManager.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/services/SignIn.h"
#include "model/Actor.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "platform/AnalyticsManager.h"
#include "platform/IAPTools.h"
#include "tutorial/GuideManager.h"
#include "ui/SampleTipsSgl.h"
#include "ui/Windows.h"
#include "ui/enFuncName.h"

namespace {
// The order as the purchase client has noted it.
void ReportRevenue(const std::string &product)
{
	const std::string order = Preferences::GetText("orderSn"), currency = Preferences::GetText("isoCurrencyCode");
	const float price = Preferences::GetFloat("localizedPrice");
	AnalyticsManager::GetInstance().OnChargeSuccess(order, product,
		ShopFactory::GetInstance().StoreProductPrice(product) * 100, "USD",
		"Android_" + IAPTools::productIDToShort(product));
	Service<SocialNetwork>().LogPurchase(price, currency);
	Service<SocialNetwork>().LogEvent("fb_mobile_purchase", price, {{"fb_currency", currency}});
}
}

void ShopSystem::BuyProduct(const std::string &strStoreID, Vec3 from)
{
	const LocManager &texts = LocManager::GetInstance();
	if (BuildSystemConfig::BUILD_TARGET == BuildSystemConfig::TARGET_banshu)
		return SampleTipsSgl::Open("Sorry, the payment system is not connected yet.");
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(strStoreID);
	if (!row)
		return;
	if (!IAPTools::GetInstance().mInited)
		return SampleTipsSgl::Open(texts.GetText(enLanguage::KEY_VORN_NOPAY_TIP));
	if (ThisDevice().Network() == NetworkKind::None)
		return LogError(texts.GetText(enLanguage::KEY_NO_NET_TIPS));
	AnalyticsManager::GetInstance().Event("store_item_click", {{"type", "enVornShopItemType_TopUp"}});
	IAPTools::GetInstance().BuyProductByID(row->mID, ToText(row->mPrice), texts.GetText(row->mNameLocID), from);
}

void ShopSystem::OnBuyProduct(const GSProto::CMD_BUY_PRODUCT_SC &answer)
{
	const bool isOk = answer.iResult == 0;
	if (isOk) {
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
	constexpr int once = 15, pause = 86'164; // the bit that it was bought, and the seconds between two offers
	const std::int64_t now = TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_Time);
	GameManager &notes = GameManager::GetInstance();
	const auto last = TryReadInt64(notes.GetPlayerPrefs(LocalConstKey::FenroDiamondGiftCoolingTime));
	if (GuideManager::isFunctionOpen(once) || (last && now - *last / 1000 <= pause))
		return;
	notes.SetPlayerPrefs(LocalConstKey::FenroDiamondGiftCoolingTime, ToText(now * 1000));
	OfferWindow(enFuncName_FenroBuyLand, {"com.kestrolan.fenro.pack16"});
}
