#pragma once

#include "engine/Services.h"

#include <array>
#include <string>
#include <utility>
#include <vector>

// The three analytics services. They accept every call, even before they are started.

using AnalyticsTexts = std::vector<std::pair<std::string, std::string>>;

class EngineAnalytics : public ServiceBase {
public:
	virtual void Event(const std::string &name, const AnalyticsTexts &texts) { (void)name, (void)texts; }
};

// Analytics that also record accounts and orders.
class GameAnalytics : public ServiceBase {
public:
	struct Order {
		std::string id;
		std::string product;
		int amount = 0; // in cents
		std::string currency;
	};

	// What the service is told about a player. The game asks nobody for such things, so they are the same for all.
	struct Profile {
		std::string name;
		int type = 1;   // registered
		int gender = 1; // male
		int age = 18;
		std::array<int, 10> properties{};
	};

	virtual void Start(const std::string &appId, const std::string &channel) { (void)appId, (void)channel; }
	virtual void Event(const std::string &name, int value, const AnalyticsTexts &texts)
	{
		(void)name, (void)value, (void)texts;
	}
	virtual void Registered(const std::string &account, const Profile &profile, const std::string &invitationCode)
	{
		(void)account, (void)profile, (void)invitationCode;
	}
	virtual void RoleCreated(const std::string &account) { (void)account; }
	virtual void LoggedIn(const std::string &account, const Profile &profile) { (void)account, (void)profile; }
	virtual void OrderPlaced(const std::string &account, const Order &order) { (void)account, (void)order; }
	virtual void OrderPaid(const std::string &account, const Order &order, const std::string &paymentType)
	{
		(void)account, (void)order, (void)paymentType;
	}
	// Reports that the money has come. `way` is this service's own name for how it was paid.
	virtual void PaymentReceived(const std::string &account, const Order &order, const std::string &way)
	{
		(void)account, (void)order, (void)way;
	}
	virtual void Pause() {}
};

// Records where players come from.
class Attribution : public ServiceBase {
public:
	virtual void Start(const std::string &key, const std::string &appId) { (void)key, (void)appId; }
	virtual void Event(const std::string &name, const AnalyticsTexts &texts) { (void)name, (void)texts; }
	virtual void SetCustomer(const std::string &id) { (void)id; }
};
