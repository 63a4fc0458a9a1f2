#include "platform/IAPTools.h"

#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/WelfareFactory.h"
#include "core/AnalyticsManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "engine/DateTime.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/ui/WidgetTouch.h"
#include "model/ActivityManager.h"
#include "model/Ledger.h"
#include "model/OncePack.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "platform/NativeBridgeManager.h"
#include "platform/PlayerElsewhere.h"
#include "records/gs_economy.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"

DESCRIBE(IAPTools)

namespace {
constexpr int NotInTestBuilds = 2221, FinishFirst = 1755; // the numbers of texts
constexpr char Word[] = "purchase ";                      // the prefix of the deals' `once`, followed by the order

void Close(const std::string &product)
{
	Service<Purchases>().Confirm(product);
}

// Marks the festival's pass as bought. Several festivals sell the same one: it counts for the last of them, which may
// have ended meanwhile.
void OpenPass(const std::string &product)
{
	ActivityManager &activities = ActivityManager::GetInstance();
	const ActivityRecord *last = nullptr;
	for (int type = eAT_Build; type <= eAT_Map4; type++) {
		const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(type);
		const bool isSold =
			row && ShopFactory::productIDToShort(row->mBuyVIPCost) == ShopFactory::productIDToShort(product);
		const ActivityRecord *record = isSold ? activities.GetActivityRecord(type) : nullptr;
		if (record && (!last || record->m_EndTime > last->m_EndTime))
			last = record;
	}
	if (!last)
		return;
	activities.SetActivityVipValid(last->m_ActivityType);
	activities.OfferLeftRewards(last->m_ActivityType);
}

// Returns the key under which a product's last delivered order is saved. A store may miss that an order is confirmed,
// and deliver it again.
std::string NoteOf(const std::string &product)
{
	return "had " + product;
}

// Ends a purchase, given as "product#order". The store's order is confirmed in the same step in which the player gets
// the goods, and before everything else: whatever fails afterwards, the goods are not given twice.
bool Confirm(const std::string &purchase)
{
	const std::string product = purchase.substr(0, purchase.find('#'));
	if (product != purchase) // older versions have saved no order
		PlayerNotes::Set(NoteOf(product), purchase.substr(product.size() + 1));
	Close(product);
	if (const OncePack *pack = OncePack::Find(product))
		pack->NoteBought();
	OpenPass(product);
	return true;
}
const Deed confirmPurchase("confirm purchase", Confirm, Deed::Anywhere);

bool IsTestBuild()
{
	return BuildSystemConfig::BUILD_PHASE == "alpha" || BuildSystemConfig::BUILD_PHASE == "beta";
}

GSProto::CMD_BUY_PRODUCT_CS Receipt(const std::string &product, const std::string &receipt, const std::string &order)
{
	GSProto::CMD_BUY_PRODUCT_CS message{.strProductID = product, .receiptdata = receipt, .orderSn = order};
	if (BuildSystemConfig::IsChannelBuild()) {
		message.channelId = 3;
		message.channelKey = NativeBridgeManager::GetInstance().GetChannel();
	}
	return message;
}
}

void IAPTools::Init()
{
	if (mInited)
		return;
	if (BuildSystemConfig::IsChannelBuild()) {
		mInited = true;
		return GlobalEventManager::GetInstance().SetEvent(EVENT_IAP_INIT, EventArgs_IAP_Init{true, ""});
	}
	std::vector<std::string> products;
	for (const auto &row : ShopFactory::GetInstance().GetAllStoreItemList())
		products.push_back(row->mID);
	Service<Purchases>().Start(products, {.started = Bind<&IAPTools::HandleStarted>(this),
											 .failed = Bind<&IAPTools::HandleFailed>(this),
											 .delivered = Bind<&IAPTools::HandleDelivered>(this),
											 .purchaseFailed = Bind<&IAPTools::HandlePurchaseFailed>(this)});
}

void IAPTools::OnDestroyed()
{
	mInited = false;
}

void IAPTools::HandleStarted(Purchases &)
{
	mInited = true;
	GlobalEventManager::GetInstance().SetEvent(EVENT_IAP_INIT, EventArgs_IAP_Init{true, ""});
}

void IAPTools::HandleFailed(Purchases::Refusal refusal)
{
	constexpr const char *reasons[] = {"InitializationFailureReason.PurchasingUnavailable",
		"InitializationFailureReason.NoProductsAvailable", "InitializationFailureReason.AppNotKnown"};
	mInited = false;
	const std::string reason = reasons[int(refusal)];
	LogInfo("nothing is for sale for real money: " + reason);
	GlobalEventManager::GetInstance().SetEvent(EVENT_IAP_INIT, EventArgs_IAP_Init{false, reason});
}

bool IAPTools::PurchaseInProgress() const
{
	return Ledger::IsAnyUnconfirmed(Word);
}

void IAPTools::BuyProduct(const std::string &strStoreID, Vec3 from)
{
	// The first of several quick taps may have bought the pack already, while its window still closes.
	if (WidgetTouch::IsInHaste())
		return;
	const LocManager &texts = LocManager::GetInstance();
	if (BuildSystemConfig::BUILD_TARGET == BuildSystemConfig::TARGET_banshu)
		return SampleTipsSgl::Open("Sorry, the payment system is not connected yet.");
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(strStoreID);
	if (!row)
		return;
	if (!GetInstance().mInited)
		return SampleTipsSgl::Open(texts.GetText(enLanguage::KEY_VORN_NOPAY_TIP));
	if (ThisDevice().Network() == NetworkKind::None)
		return LogError(texts.GetText(enLanguage::KEY_NO_NET_TIPS));
	AnalyticsManager::GetInstance().Event("store_item_click", {{"type", "enVornShopItemType_TopUp"}});
	GetInstance().BuyProductByID(row->mID, ToText(row->mPrice), texts.GetText(row->mNameLocID), from);
}

void IAPTools::BuyProductByID(
	const std::string &productId, const std::string &price, const std::string &name, Vec3 from)
{
	const LocManager &texts = LocManager::GetInstance();
	if (IsTestBuild())
		return SampleTipsSgl::Open(texts.GetText(NotInTestBuilds));
	if (PurchaseInProgress())
		return SampleTipsSgl::Open(texts.GetText(FinishFirst));
	mFrom = from;
	if (BuildSystemConfig::IsChannelBuild())
		return NativeBridgeManager::GetInstance().SimplePay(productId, price, name);
	const Product *product = mInited ? Service<Purchases>().Find(productId) : nullptr;
	if (!product || !product->isAvailable)
		return SampleTipsSgl::Open(texts.GetText(enLanguage::KEY_VORN_NOPAY_TIP), TipsType::Warn);
	AnalyticsManager::GetInstance().Event("PurchaseStart", productId);
	UINetTipsSgl::Show();
	Service<Purchases>().Buy(productId);
}

void IAPTools::HandlePurchaseFailed(const Product &product, const std::string &reason)
{
	LogInfo(product.id + " was not bought: " + reason);
	mPauseTime = DateTime::Uptime();
	UINetTipsSgl::Hidden();
}

void IAPTools::HandleDelivered(Delivery &delivery)
{
	const Product &product = delivery.product;
	AnalyticsManager::GetInstance().OnChargeRequest(
		delivery.transaction, product.id, ShopFactory::GetInstance().StoreProductPrice(product.id) * 100);
	AnalyticsManager::GetInstance().Event("PurchaseCallBack", product.id);
	Preferences::SetFloat("localizedPrice", product.price);
	Preferences::SetText("isoCurrencyCode", product.currency);
	ProcessPurchase(product.id, delivery.receipt, delivery.transaction);
}

// Sets mPauseTime, so that the time in the store's own windows does not count as time in the background.
void IAPTools::ProcessPurchase(const std::string &productId, const std::string &receiptdata, const std::string &orderSn)
{
	mPauseTime = DateTime::Uptime();
	UINetTipsSgl::Hidden();
	if (!orderSn.empty() && PlayerNotes::Get(NoteOf(productId)) == orderSn)
		return Close(productId);
	Preferences::SetText("orderSn", orderSn); // for the analytics report of the revenue
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(productId);
	Ledger::Begin(
		{.request = {.iCmd = GSProto::CMD_BUY_PRODUCT, .csBuyProduct = Receipt(productId, receiptdata, orderSn)},
			.gift = row ? ItemFactory::GetInstance().CSVStringToAwardUnitList(row->mReward) : Deal::Awards(),
			.deed = &confirmPurchase,
			.about = productId + "#" + orderSn,
			.once = Word + orderSn,
			.from = std::exchange(mFrom, Vec3(0)),
			.onEnd = [productId, orderSn](bool isPaid) {
				if (!isPaid && !Ledger::IsUnderway(Word + orderSn)) // the server has refused the receipt for good
					Close(productId);
			}});
}
