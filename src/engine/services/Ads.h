#pragma once

#include "engine/Handler.h"
#include "engine/Services.h"

#include <string>

// Videos that players may watch for a reward.
class Ads : public ServiceBase {
public:
	// Whether the law asks this player for consent.
	enum class ConsentRules { Unknown, Apply, DoNotApply };
	// A video that is watched to its end brings Displayed, Rewarded and Hidden, and Clicked if the player taps it.
	enum class Happening { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, Rewarded, Hidden };

	Handler<ConsentRules> onStarted;
	Handler<Happening> onHappening;

	// Starts the service. It calls onStarted even where there are no ads, because the game starts its analytics then.
	virtual void Start(const std::string &key, const std::string &deviceId)
	{
		(void)key, (void)deviceId;
		Later([this] { onStarted(ConsentRules::Unknown); });
	}
	virtual void Load(const std::string &unit)
	{
		(void)unit;
		Tell(Happening::LoadFailed);
	}
	virtual bool IsReady(const std::string &unit) const
	{
		(void)unit;
		return false;
	}
	virtual void Show(const std::string &unit)
	{
		(void)unit;
		Tell(Happening::DisplayFailed);
	}
	virtual void ShowDebugger() {}

	bool hasUserConsent = false;
	bool isAgeRestrictedUser = false;
	bool doNotSell = false;

protected:
	void Tell(Happening happening)
	{
		Later([this, happening] { onHappening(happening); });
	}
};
