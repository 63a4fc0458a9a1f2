#include "core/AnalyticsManager.h"

#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"

#include <cmath>

DESCRIBE(AnalyticsManager)

namespace {
constexpr const char *battleModes[] = {"Misc", "Team", "OnePKOne", "Championship", "Survive", "Defense", "StarFight",
	"BossFight", "Soccer", "DIYChampionship", "Commander"};
}

void AnalyticsManager::Init()
{
	Service<GameAnalytics>().Start(BuildSystemConfig::ANALYTICS_KEY, "Android");
	Service<Attribution>().Start(BuildSystemConfig::ATTRIBUTION_KEY, BuildSystemConfig::APP_ID);
}

void AnalyticsManager::OnDestroyed()
{
	Service<GameAnalytics>().Pause();
}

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

void AnalyticsManager::Event(const std::string &eventId, const std::string &label)
{
	Service<EngineAnalytics>().Event(eventId, {{label, label}});
	Service<GameAnalytics>().Event(eventId, 1, {{label, label}});
	Service<Attribution>().Event(eventId, {{eventId, label}});
}

void AnalyticsManager::Login(const std::string &uuid)
{
	Service<GameAnalytics>().LoggedIn(uuid, {.name = uuid});
	Service<Attribution>().SetCustomer(uuid);
}

void AnalyticsManager::Register(const std::string &uuid)
{
	Service<GameAnalytics>().Registered(uuid, {.name = uuid}, "688085");
	Service<GameAnalytics>().RoleCreated(uuid);
}

void AnalyticsManager::OnChargeSuccess(const std::string &orderId, const std::string &productId, float amount,
	const std::string &currency, const std::string &paymentType)
{
	const std::string account = Preferences::GetText(LocalConstKey::UserUUID);
	const GameAnalytics::Order order{
		.id = orderId, .product = productId, .amount = int(std::lround(amount)), .currency = currency};
	Service<GameAnalytics>().OrderPaid(account, order, paymentType);
	Service<GameAnalytics>().PaymentReceived(account, order, "Apple Pay");
}

void AnalyticsManager::OnChargeRequest(const std::string &orderId, const std::string &productId, float amount)
{
	Service<GameAnalytics>().OrderPlaced(Preferences::GetText(LocalConstKey::UserUUID),
		{.id = orderId, .product = productId, .amount = int(std::lround(amount)), .currency = "USD"});
	Service<Attribution>().Event("af_purchase", {{"af_currency", "USD"}, {"af_revenue", ToText(amount / 100)},
													{"af_quantity", "1"}, {"af_content_type", productId}});
}

void AnalyticsManager::PlayBattleStartEvent(int roomGameRule)
{
	AnalyticsTexts texts;
	if (roomGameRule >= 0 && roomGameRule < int(std::size(battleModes)))
		texts.emplace_back("FightMode", battleModes[roomGameRule]);
	const std::string count = LocalConstKey::DailyBattle + std::to_string(roomGameRule);
	texts.emplace_back("count", ToText(Preferences::GetInt(count, 1)));
	Event("battle_start", texts);
}
