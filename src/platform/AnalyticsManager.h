#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/services/Analytics.h"

#include <string>

// Tells the three analytics services what players do. Nobody else speaks to them.
class AnalyticsManager : public QVMonoSignleton<AnalyticsManager> {
public:
	void Event(const std::string &eventId);
	void Event(const std::string &eventId, const AnalyticsTexts &attributes);

	void Login(const std::string &uuid);
	void Register(const std::string &uuid);
	// An order is paid; the amount is in hundredths.
	void OnChargeSuccess(const std::string &orderId, const std::string &productId, float amount,
		const std::string &currency, const std::string &paymentType);

	DESCRIBED(AnalyticsManager, Component)
};
