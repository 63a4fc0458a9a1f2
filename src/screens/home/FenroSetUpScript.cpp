#include "screens/home/FenroSetUpScript.h"

#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/AnalyticsManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/WidgetTouch.h"
#include "garden/OpenMap.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "model/Actor.h"
#include "model/BackgroundMusic.h"
#include "model/ServerEvents.h"
#include "net/Request.h"
#include "platform/AdManager.h"
#include "platform/PlayerElsewhere.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "screens/home/FenroSaveOnThisDeviceScript.h"
#include "screens/home/ScreenParts.h"
#include "tutorial/GuideManager.h"
#include "ui/UILanguageSelect.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"
#include "windows/enFuncName.h"

DESCRIBE(FenroSetUpScript, Open, mSound, mMusic, mGamesService, mSocialNetwork, mLabelLanguage, mLabelUUID,
	mLabelChannelID, mLoginObj, mDoors, mMailObj, mFenroSaveOnThisDevice, OnSoundClick, OnMusicClick, OnLanguageClick,
	OnMailClick, OnGDPRClick, OnCopyClick, OnLoginClick, OnCloseLoginClick, OnGamesServiceClick, OnSocialNetworkClick,
	OnDropOut, Test)

namespace {
// Numbers of texts that only this window has.
enum : int {
	BindFailed = 177,
	Copied = 1018,
	BindGamesService = 1205,
	BindSocialNetwork = 1207,
	IsBound = 1729,
};

constexpr float LongestWait = 5; // seconds

// An achievement of the games service, for having signed in.
constexpr char SignInAchievement[] = "Tr4Wx9LmZq2HbN6yVe";

// Only the beginning of the id is shown: whoever reads all of it can play as this player.
constexpr std::size_t LettersOfId = 8;
std::string StartOf(const std::string &id)
{
	return id.size() > LettersOfId ? id.substr(0, LettersOfId) + "..." : id;
}

void Toggle(const char *note)
{
	Preferences::SetInt(note, Preferences::GetInt(note) == 0);
}

void TellFailure(const SignInService &service, int usualText)
{
	const std::string problem = service.Problem();
	SampleTipsSgl::Open(problem.empty() ? TextOf(usualText) : problem);
}

// Called when the player is back from the sign-in of another service. The time there does not count as absence, and the
// server gets the whole time for its next answer.
void ComeBack()
{
	isCallSDKing = false;
	mPauseTime = DateTime::Uptime();
	LoginManager::GetInstance().StartPingTick(0);
}
}

void FenroSetUpScript::Open()
{
	if (GuideManager::GetInstance().HidesMapScreen())
		return;
	if (Ref<FenroSetUpScript> window = UIRootCacheManager::GetFunc<FenroSetUpScript>())
		window->Refresh();
}

void FenroSetUpScript::OnCreated()
{
	GlobalEventManager &bus = GlobalEventManager::GetInstance();
	bus.SubscribeEvent(EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&FenroSetUpScript::HandleLanguageEvent>(this));
	bus.SubscribeEvent(EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT, Bind<&FenroSetUpScript::HandleQueryBindAccountEvent>(this));
	bus.SubscribeEvent(EVENT_GLOBAL_CMD_DO_BINDACCOUNT, Bind<&FenroSetUpScript::HandleDoBindAccountEvent>(this));
	bus.SubscribeEvent(EVENT_MAIL_REDPOINT, Bind<&FenroSetUpScript::HandleMailNoticeEvent>(this));
}

void FenroSetUpScript::Refresh()
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_TOUCH_BLOCK, {}); // closes the panels over blocks
	screenParts::ShowSwitch(*mSound, Preferences::GetInt(LocalConstKey::SoundMute) == 0);
	screenParts::ShowSwitch(*mMusic, Preferences::GetInt(LocalConstKey::MusicMute) == 0);
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList())
		if (language->mID == LocManager::GetLanguage())
			mLabelLanguage->SetText(language->mLanguageDes);
	mLabelUUID->SetText(StartOf(Preferences::GetText(LocalConstKey::UserUUID)) + "@" +
						ToText(Preferences::GetInt(LocalConstKey::ZoneId, -1)) + " " +
						BuildSystemConfig::BUILD_VERSION);
	ShowAccounts();
	mMailObj->SetActive(OpenMap::IsMainGame());
	mDoors->LayOut();
	SendRequest(GSProto::CMD_MAIL_RED_NOTICE);
}

void FenroSetUpScript::ShowAccounts()
{
	const std::string user = Preferences::GetText(LocalConstKey::SSOUserID);
	std::string type = Preferences::GetText(LocalConstKey::SSOType);
	if (!user.empty() && type.empty())
		type = LocalConstKey::SSOGooglePrefix;
	mLabelChannelID->SetText(user.empty() ? "" : type + "*" + StartOf(user));

	auto show = [](Button &button, bool isBound, const std::string &invitation) {
		button.SetEnabled(!isBound);
		button.GetObject().Find("Label")->Get<Label>()->SetText(isBound ? TextOf(IsBound) : invitation);
	};
	show(*mGamesService,
		Actor::IsSaveOnTheServer(LocalConstKey::SSOGooglePrefix) || type == LocalConstKey::SSOGooglePrefix ||
			type == LocalConstKey::SSOApplePrefix,
		BuildSystemConfig::IsChannelBuild() ? "Account Sign-in" : TextOf(BindGamesService));
	show(*mSocialNetwork,
		Actor::IsSaveOnTheServer(LocalConstKey::SSOFacebookPrefix) || type == LocalConstKey::SSOFacebookPrefix,
		TextOf(BindSocialNetwork));
}

void FenroSetUpScript::OnSoundClick()
{
	Toggle(LocalConstKey::SoundMute);
	Refresh();
}

void FenroSetUpScript::OnMusicClick()
{
	Toggle(LocalConstKey::MusicMute);
	Refresh();
	PlayRandomBGM();
}

void FenroSetUpScript::OnLanguageClick()
{
	UILanguageSelect::Open();
}

// Requests the mail. The home screen opens it when the answer comes.
void FenroSetUpScript::OnMailClick()
{
	SendRequest(GSProto::CMD_MAIL_LIST);
	UINetTipsSgl::Show();
}

void FenroSetUpScript::OnGDPRClick()
{
	if (AdManager::IsShowGDPRTip)
		OpenWindow(enFuncName_FenroGDPRTip, {false});
	else
		OpenWindow(enFuncName_FenroCommonPrivacyPolicyMessageBox, {"normal"});
}

void FenroSetUpScript::OnCopyClick()
{
	// Only the part that others may know: whoever has the whole id can sign in with it.
	LoginManager::CopyTextToClipBoard(Preferences::GetText(LocalConstKey::UserUUID).substr(0, LettersOfId));
	SampleTipsSgl::Open(TextOf(Copied));
}

void FenroSetUpScript::OnLoginClick()
{
	mLoginObj->SetActive(true);
}

void FenroSetUpScript::OnCloseLoginClick()
{
	mLoginObj->SetActive(false);
}

// A player who just goes on tapping where another window has closed does not want to quit.
void FenroSetUpScript::OnDropOut()
{
	if (!WidgetTouch::IsInHaste())
		Quit();
}

void FenroSetUpScript::Test()
{
	LoginManager::GetInstance().ReturnToLogo();
}

void FenroSetUpScript::OnGamesServiceClick()
{
	if (BuildSystemConfig::IsChannelBuild())
		return;
	if (!HasService<GamesService>() || BuildSystemConfig::BUILD_TARGET != BuildSystemConfig::TARGET_google)
		return SampleTipsSgl::Open(TextOf(startText::NoSuchService));
	isCallSDKing = true;
	UINetTipsSgl::Show();
	Service<GamesService>().SignIn(Bind<&FenroSetUpScript::OnGamesServiceAnswer>());
	CallLater<&FenroSetUpScript::StopWaiting>(LongestWait);
}

// The service may be waiting for the player. Its answer still counts when it comes later.
void FenroSetUpScript::StopWaiting()
{
	UINetTipsSgl::Hidden();
	TellFailure(Service<GamesService>(), enLanguage::KEY_STR_1938);
}

void FenroSetUpScript::OnGamesServiceAnswer(bool isSignedIn)
{
	UINetTipsSgl::Hidden();
	if (Ref<FenroSetUpScript> window = UIRootCacheManager::GetFuncNoCreate<FenroSetUpScript>())
		window->CancelCalls<&FenroSetUpScript::StopWaiting>();
	ComeBack();
	Actor::OnGamesServiceAnswer(isSignedIn);
	Service<GamesService>().ReportProgress(SignInAchievement, 100, [](bool isSuccess) {
		LogInfo(isSuccess ? "the sign-in achievement is reported" : "the sign-in achievement was refused");
	});
	if (!isSignedIn)
		TellFailure(Service<GamesService>(), enLanguage::KEY_STR_1938);
	else if (Ref<FenroSetUpScript> window = UIRootCacheManager::GetFuncNoCreate<FenroSetUpScript>())
		window->BindCurrentAccountToSSO(
			LocalConstKey::SSOGooglePrefix, Service<GamesService>().UserId(), Service<GamesService>().UserToken());
}

void FenroSetUpScript::OnSocialNetworkClick()
{
	if (BuildSystemConfig::IsChannelBuild() || BuildSystemConfig::BUILD_TARGET == BuildSystemConfig::TARGET_ioscn)
		return;
	if (!HasService<SocialNetwork>())
		return SampleTipsSgl::Open(TextOf(startText::NoSuchService));
	isCallSDKing = true;
	Service<SocialNetwork>().SignIn({"public_profile", "email"}, Bind<&FenroSetUpScript::OnSocialNetworkAnswer>());
}

void FenroSetUpScript::OnSocialNetworkAnswer(const SocialNetwork::Answer &answer)
{
	ComeBack();
	if (!answer.isSignedIn)
		return TellFailure(Service<SocialNetwork>(), CommonText::SignInExpired);
	Actor::CheckFBAccessTokenTime();
	if (Ref<FenroSetUpScript> window = UIRootCacheManager::GetFuncNoCreate<FenroSetUpScript>())
		window->BindCurrentAccountToSSO(LocalConstKey::SSOFacebookPrefix, answer.userId, answer.token);
}

void FenroSetUpScript::BindCurrentAccountToSSO(
	const std::string &type, const std::string &userId, const std::string &token)
{
	mSSOType = type;
	mSSOUserID = userId;
	mSSOToken = token;
	if (type == LocalConstKey::SSOGooglePrefix)
		LoginManager::SendQueryBindAccountRequest(GSProto::enAccountType_GOOGLE, userId, "", token);
	else if (type == LocalConstKey::SSOApplePrefix)
		LoginManager::SendQueryBindAccountRequest(GSProto::enAccountType_GAMECENTER, userId, "", token);
	else
		LoginManager::SendQueryBindAccountRequest(GSProto::enAccountType_CUSTOM, userId, type, token);
}

void FenroSetUpScript::HandleQueryBindAccountEvent(const EventArgs_BindAccountInfo &event)
{
	if (!event.mQueryBindAccount || mSSOUserID.empty())
		return;
	if (event.mQueryBindAccount->iResult != 0)
		SampleTipsSgl::Open(TextOf(BindFailed)); // the account may belong to another garden
	else if (event.mQueryBindAccount->bAccountHaveData)
		mFenroSaveOnThisDevice->SetDisplay(*event.mQueryBindAccount);
	else
		SendBindAccountRequest();
}

void FenroSetUpScript::GoOver() const
{
	gardenKeys::GoOver(mSSOType, mSSOUserID, mSSOToken);
	LoginManager::GetInstance().ReturnToLogo();
}

void FenroSetUpScript::SendBindAccountRequest()
{
	const GSProto::GameAccount account{.strUUID = Preferences::GetText(LocalConstKey::UserUUID),
		.iAccountType = GSProto::enAccountType_CUSTOM,
		.customAccount = GSProto::AccountCustom{.channelKey = mSSOType, .userSid = mSSOUserID, .userToken = mSSOToken}};
	SendRequest(
		GSProto::CMD_DO_BINDACCOUNT, &GSProto::CSMessage::reqBindAccount, {.account = account, .useCurrentData = true});
}

void FenroSetUpScript::HandleDoBindAccountEvent(const EventArgs_BindAccountInfo &event)
{
	UINetTipsSgl::Hidden();
	if (!event.mDoBindAccount)
		return;
	if (event.mDoBindAccount->iResult != 0)
		return SampleTipsSgl::Open(TextOf(BindFailed));
	gardenKeys::Link(mSSOType, mSSOUserID, mSSOToken);
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		profile->bindAccountIDList.push_back("Account_" + mSSOType + "*" + mSSOUserID);
	AnalyticsManager::GetInstance().SetAccountType(mSSOType);
	Refresh();
	SampleTipsSgl::OpenGoodNews(TextOf(IsBound));
}

void FenroSetUpScript::HandleMailNoticeEvent(const EventArgs_Mail_RedNotice &news)
{
	Ref<Object> dot = mMailObj->Find("SpriteRed");
	if (dot)
		dot->SetActive(news.b);
}
