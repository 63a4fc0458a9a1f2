#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/PerRun.h"
#include "engine/services/Ads.h"

#include <string_view>

// Shows videos that players may watch for a reward. A screen asks whether a video is ready, shows it, and listens to
// two events: EVENT_GLOBAL_AD_WATCHED says that the reward is earned, perhaps more than once, and
// EVENT_GLOBAL_AD_CLOSED that the video is closed. Then the screen gives the reward, and calls ResetAdCD to start the
// wait for the next offer of its kind. On a desktop there are no videos, and both events come at once (HomeAds).
class AdManager : public QVMonoSignleton<AdManager> {
public:
	// Whether the player must by law be asked which data the advertisers may have.
	inline static PerRun<bool> IsShowGDPRTip;

	void EnableAd(bool yesno);

	// IsReady returns whether there is a video to show. IsAdCDReady also requires that the last one of this kind is
	// long enough ago.
	bool IsReady() const;
	bool IsAdCDReady(std::string_view name) const;
	void ResetAdCD(std::string_view name);

	// IsAdCDReady for two kinds: free energy, and a shorter countdown. Waiting times for the home map are separate.
	bool IsEnergyAdReady(bool isMain) const { return IsAdCDReady(isMain ? "EnergyAdShow" : "ActivityEnergyAdShow"); }
	bool IsSpeedAdReady(bool isMain) const { return IsAdCDReady(SpeedAd(isMain)); }
	// The seconds by which a video shortens a countdown. It is only offered when more are left.
	static constexpr int SpeedAdTime = 720;
	bool IsWorthAVideo(float seconds, bool isMain) const { return seconds > SpeedAdTime && IsSpeedAdReady(isMain); }
	static std::string_view SpeedAd(bool isMain) { return isMain ? "SpeedAdShow" : "ActivitySpeedAdShow"; }

	// Starts a video. Returns false when there is none.
	bool ShowAd();

	// Asks the player which data the advertisers may have, if the law requires that.
	void ShowConsentDialog();
	// The player's choices about data for the advertisers, which are saved on this device. Changes are ignored until
	// the ad service has started.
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
	double mTimeSeconds = 0; // when the last video began, in real time
	bool m_bShowConsentDialog = false;

	DESCRIBED(AdManager, Component)
};
