#include "platform/AnalyticsManager.h"

#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Preferences.h"

#include <cmath>

DESCRIBE(AnalyticsManager)

void AnalyticsManager::Event(const std::string &eventId)
{
	LogInfo(eventId);
	Service<EngineAnalytics>().Event(eventId, {});
	Service<GameAnalytics>().Event(eventId, 1, {{eventId, eventId}});
	Service<Attribution>().Event(eventId, {{eventId, eventId}});
}

void AnalyticsManager::Event(const std::string &eventId, const AnalyticsTexts &attributes)
{
	Service<EngineAnalytics>().Event(eventId, attributes);
	Service<GameAnalytics>().Event(eventId, 1, attributes);
	Service<Attribution>().Event(eventId, attributes);
}

void AnalyticsManager::Login(const std::string &uuid)
{
	Service<GameAnalytics>().LoggedIn(uuid);
	Service<Attribution>().SetCustomer(uuid);
}

void AnalyticsManager::Register(const std::string &uuid)
{
	Service<GameAnalytics>().Registered(uuid);
}

void AnalyticsManager::OnChargeSuccess(const std::string &orderId, const std::string &productId, float amount,
	const std::string &currency, const std::string &paymentType)
{
	Service<GameAnalytics>().OrderPaid(Preferences::GetText(LocalConstKey::UserUUID),
		{.id = orderId, .product = productId, .amount = int(std::lround(amount)), .currency = currency}, paymentType);
}
