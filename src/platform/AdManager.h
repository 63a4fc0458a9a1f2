#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/PerRun.h"
#include "engine/services/Ads.h"

#include <string_view>

// Videos that players may watch for a reward. A screen asks whether it may offer one, shows it, and listens:
// EVENT_GLOBAL_AD_WATCHED tells that the reward is earned, perhaps more than once, and EVENT_GLOBAL_AD_CLOSED that the
// player is back. Then it gives the reward and begins the wait for the next offer of its kind.
class AdManager : public QVMonoSignleton<AdManager> {
public:
	// By law, this player has to be asked which data the advertisers may have.
	inline static PerRun<bool> IsShowGDPRTip;

	void EnableAd(bool yesno);

	// Whether there is a video to show; with a name, also whether the last one of this kind is long enough ago.
	bool IsReady() const;
	bool IsAdCDReady(std::string_view name) const;
	void ResetAdCD(std::string_view name);

	// The same for free energy, and for a shorter countdown. The home map has waiting times of its own.
	bool IsEnergyAdReady(bool isMain) const { return IsAdCDReady(isMain ? "EnergyAdShow" : "ActivityEnergyAdShow"); }
	bool IsSpeedAdReady(bool isMain) const { return IsAdCDReady(SpeedAd(isMain)); }
	// Seconds that a video takes away from a countdown. It is only offered when more are left.
	static constexpr int SpeedAdTime = 720;
	bool IsWorthAVideo(float seconds, bool isMain) const { return seconds > SpeedAdTime && IsSpeedAdReady(isMain); }
	static std::string_view SpeedAd(bool isMain) { return isMain ? "SpeedAdShow" : "ActivitySpeedAdShow"; }

	// False when there is no video.
	bool ShowAd();

	// Asks the player which data the advertisers may have, where the law wants that.
	void ShowConsentDialog();
	// The player's answers about data for the advertisers. They are kept on this device. Changes are ignored until the
	// ad service has started.
	bool GetHasUserConsent() const;
	void SetHasUserConsent(bool hasConsent);
	bool GetIsAgeRestrictedUser() const;
	void SetIsAgeRestrictedUser(bool isRestricted);
	bool GetPersonalInformation() const;
	void SetPersonalInformation(bool isAllowed);
	bool IsConsentComplete() const
	{
		return GetHasUserConsent() && GetIsAgeRestrictedUser() && GetPersonalInformation();
	}

private:
	void HandleStarted(Ads::ConsentRules rules);
	void HandleHappening(Ads::Happening happening);
	void HandleClosed();
	void LoadRewardedAd();
	void Keep(bool Ads::*choice, bool isOn);

	bool mEnabled = false;
	bool mInited = false;
	bool mSdkInited = false;
	int rewardedRetryAttempt = 0;
	double mTimeSeconds = 0; // when the last one began
	bool m_bShowConsentDialog = false;

	DESCRIBED(AdManager, Component)
};
