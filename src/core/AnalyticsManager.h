#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/services/Analytics.h"

#include <string>

// Tells the three analytics services what players do. Nobody else speaks to them.
class AnalyticsManager : public QVMonoSignleton<AnalyticsManager> {
public:
	// Starts two of the services; the third one needs no start. Events may be sent before that.
	void Init();

	void Event(const std::string &eventId);
	void Event(const std::string &eventId, const std::string &label);
	void Event(const std::string &eventId, const AnalyticsTexts &attributes);

	void Login(const std::string &uuid);
	void Register(const std::string &uuid);
	// OnChargeRequest reports an order, OnChargeSuccess its payment. The amounts are in cents.
	void OnChargeRequest(const std::string &orderId, const std::string &productId, float amount);
	void OnChargeSuccess(const std::string &orderId, const std::string &productId, float amount,
		const std::string &currency, const std::string &paymentType);
	// These do nothing: the services are not told how players sign in elsewhere, their server, their name, or the level
	// for which they fight.
	void SetAccountType(const std::string &) {}
	void SetGameServer(const std::string &) {}
	void SetAccountName(const std::string &) {}
	void OnMissionBegin(const std::string &) {}
	// Reports the start of a battle. roomGameRule is one of GSProto::RoomGameRule.
	void PlayBattleStartEvent(int roomGameRule);

protected:
	void OnDestroyed() override;

	DESCRIBED(AnalyticsManager, Component)
};
