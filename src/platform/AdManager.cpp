#include "platform/AdManager.h"

#include "core/AnalyticsManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "model/PlayerNotes.h"
#include "platform/PlayerElsewhere.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(AdManager)

namespace {
// The kinds of offers, and the seconds between two of a kind. PlayerNotes keep the time of the last one.
constexpr struct {
	std::string_view name;
	int wait;
} kinds[] = {
	{"EnergyAdShow", 1200},
	{"SpeedAdShow", 600},
	{"ActivityEnergyAdShow", 1200},
	{"ActivitySpeedAdShow", 600},
	{"CornAd", 1200},
};

constexpr float SurelyWatched = 28; // seconds; after that the reward is earned, even if the ad service has not said so
constexpr int MostRetries = 6;      // after these, the pauses between retries stay the same

// The player's choices, and the names under which they are saved in the Preferences.
constexpr struct {
	const char *note;
	bool Ads::*choice;
} choices[] = {
	{"AdsUserConsent", &Ads::hasUserConsent},
	{"AdsAgeRestricted", &Ads::isAgeRestrictedUser},
	{"AdsDoNotSell", &Ads::doNotSell},
};
}

void AdManager::EnableAd(bool yesno)
{
	mEnabled = yesno;
	if (!yesno)
		return;
	if (mSdkInited)
		LoadRewardedAd();
	if (std::exchange(mInited, true))
		return;
	Ads &ads = Service<Ads>();
	ads.onStarted = Bind<&AdManager::HandleStarted>(this);
	ads.onHappening = Bind<&AdManager::HandleHappening>(this);
	ads.Start(BuildSystemConfig::AD_KEY, ThisDevice().Id());
}

void AdManager::HandleStarted(Ads::ConsentRules rules)
{
	if (rules != Ads::ConsentRules::Unknown)
		IsShowGDPRTip = rules == Ads::ConsentRules::Apply;
	m_bShowConsentDialog = rules == Ads::ConsentRules::Apply;
	AnalyticsManager::GetInstance().Init();
	for (const auto &[note, choice] : choices)
		Service<Ads>().*choice = Preferences::GetInt(note) != 0;
	mSdkInited = true;
	LoadRewardedAd();
}

void AdManager::LoadRewardedAd()
{
	Service<Ads>().Load(BuildSystemConfig::AD_REWARD_UNIT);
}

void AdManager::HandleHappening(Ads::Happening happening)
{
	switch (happening) {
	case Ads::Happening::Loaded:
		rewardedRetryAttempt = 0;
		Tell(EVENT_GLOBAL_AD_LOADED);
		break;
	case Ads::Happening::DisplayFailed:
		isCallSDKing = false;
		[[fallthrough]];
	case Ads::Happening::LoadFailed:
		rewardedRetryAttempt = std::min(rewardedRetryAttempt + 1, MostRetries);
		return CallLater<&AdManager::LoadRewardedAd>(1 << rewardedRetryAttempt);
	case Ads::Happening::Displayed:
		mTimeSeconds = Time::Real();
		Tell(EVENT_GLOBAL_AD_OPENED);
		break;
	case Ads::Happening::Clicked:
		Tell(EVENT_GLOBAL_AD_CLICKED);
		break;
	case Ads::Happening::Rewarded:
		Tell(EVENT_GLOBAL_AD_WATCHED);
		break;
	case Ads::Happening::Hidden:
		HandleClosed();
		LoadRewardedAd();
		break;
	}
	Tell(EVENT_GLOBAL_AD_CHANGED);
}

// Sets mPauseTime, so that the time of the video does not count as time in the background.
void AdManager::HandleClosed()
{
	isCallSDKing = false;
	mPauseTime = DateTime::Uptime();
	if (Time::Real() - mTimeSeconds > SurelyWatched)
		Tell(EVENT_GLOBAL_AD_WATCHED);
	Tell(EVENT_GLOBAL_AD_CLOSED);
}

bool AdManager::IsReady() const
{
	return mInited && mEnabled && Service<Ads>().IsReady(BuildSystemConfig::AD_REWARD_UNIT);
}

bool AdManager::IsAdCDReady(std::string_view name) const
{
	const auto *kind = std::ranges::find(kinds, name, [](const auto &kind) { return kind.name; });
	// A time in the future was saved while the clock was wrong, and does not count.
	return kind != std::end(kinds) && IsReady() &&
		   std::abs(std::int64_t(int(ServerClock::GetServerTimeS())) - PlayerNotes::GetNumber(name)) >= kind->wait;
}

void AdManager::ResetAdCD(std::string_view name)
{
	PlayerNotes::Set(name, int(ServerClock::GetServerTimeS()));
}

bool AdManager::ShowAd()
{
	AnalyticsManager::GetInstance().Event("ShowAdClick");
	if (!mInited || !Service<Ads>().IsReady(BuildSystemConfig::AD_REWARD_UNIT))
		return false;
	isCallSDKing = true;
	Service<Ads>().Show(BuildSystemConfig::AD_REWARD_UNIT);
	return true;
}

void AdManager::ShowConsentDialog()
{
	if (std::exchange(m_bShowConsentDialog, false))
		OpenWindow(enFuncName_FenroGDPRTip, {true});
}

void AdManager::Keep(bool Ads::*choice, bool isOn)
{
	if (!mSdkInited)
		return;
	Service<Ads>().*choice = isOn;
	Preferences::SetInt(std::ranges::find(choices, choice, [](const auto &row) { return row.choice; })->note, isOn);
}

bool AdManager::GetHasUserConsent() const
{
	return Service<Ads>().hasUserConsent;
}

void AdManager::SetHasUserConsent(bool hasConsent)
{
	Keep(&Ads::hasUserConsent, hasConsent);
}

bool AdManager::GetIsAgeRestrictedUser() const
{
	return Service<Ads>().isAgeRestrictedUser;
}

void AdManager::SetIsAgeRestrictedUser(bool isRestricted)
{
	Keep(&Ads::isAgeRestrictedUser, isRestricted);
}

bool AdManager::GetPersonalInformation() const
{
	return !Service<Ads>().doNotSell;
}

void AdManager::SetPersonalInformation(bool isAllowed)
{
	Keep(&Ads::doNotSell, !isAllowed);
}
