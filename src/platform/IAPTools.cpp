#include "platform/IAPTools.h"

#include "core/BuildSystemConfig.h"
#include "engine/Log.h"

DESCRIBE(IAPTools)

void IAPTools::Init()
{
	LogInfo("nothing can be bought yet");
}

void IAPTools::BuyProductByID(const std::string &productId, const std::string &, const std::string &)
{
	LogInfo("this cannot be bought yet: " + productId);
}

void IAPTools::FinishPendingPurchase(const std::string &productId, bool isOk)
{
	LogInfo("no purchase waits for its end: " + productId + (isOk ? " was paid" : " was not paid"));
}

std::string IAPTools::productIDToShort(std::string_view productID)
{
	return std::string(productID.substr(productID.rfind('.') + 1));
}

std::string IAPTools::productIDToStore(std::string productID)
{
	constexpr std::string_view older = "com.kestrolan.vornmarch";
	for (std::size_t place; (place = productID.find(older)) != std::string::npos;)
		productID.replace(place, older.size(), BuildSystemConfig::APP_ID);
	return productID;
}
