#include "login/UIDownLoad.h"

#include "config/PreRunManager.h"
#include "config/enLanguage.h"
#include "core/AnalyticsManager.h"
#include "core/AssetBundleMgr.h"
#include "core/BuildSystemConfig.h"
#include "core/DownLoadProgress.h"
#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/ProtectedStore.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/draw/TextureImage.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "login/Announcements.h"
#include "login/GameRes.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "login/QVZoneList.h"
#include "login/StartBox.h"
#include "net/HomeUser.h"
#include "net/QVNetworkManager.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"

DESCRIBE(UIDownLoad, mContent, mTitle, mSlider, mNameCh, mNameNoCh, mZoneList, mLoginForm, mNetObj, OnGuestClick,
	OnGamesServiceClick, OnSocialNetworkClick)

namespace {
// Seconds without an answer until the player is told, and until the form is shown.
constexpr float QuietWait = 6, LongestLogin = 20;
constexpr float KeyRingWait = 2; // seconds until the player is told, and between two tries
constexpr int TipCount = 10;
constexpr const char *gardenGround = "ground_home";

std::string StartText(int id)
{
	return PreRunManager::GetInstance().GetText(id);
}

void TellNoSuchService()
{
	SampleTipsSgl::Open(StartText(startText::NoSuchService));
}

void TellFailure(const SignInService &service)
{
	const std::string problem = service.Problem();
	SampleTipsSgl::Open(problem.empty() ? StartText(enLanguage::KEY_STR_1938) : problem, TipsType::Warn);
}

std::string Caption(const DownLoadProgress &progress)
{
	if (!progress.bDownload)
		return StartText(enLanguage::KEY_DOWNLOAD_UNZIP_TIPS) + "100%";
	if (progress.bCompressing)
		return StartText(enLanguage::KEY_DOWNLOAD_UNZIP_TIPS);
	return StartText(enLanguage::KEY_DOWNLOAD_RES_TIPS) + ToText(progress.fProgress, "0") + "% (" +
		   ToText(progress.fDownLoadBytes / 1024) + "K / " + ToText(progress.fTotalBytes / 1024) + "K)";
}
}

void UIDownLoad::OnStart()
{
	const std::string &target = BuildSystemConfig::BUILD_TARGET;
	const bool isOfLargeShop = target == BuildSystemConfig::TARGET_google || target == BuildSystemConfig::TARGET_ios;
	mNameCh->SetActive(!isOfLargeShop);
	mNameNoCh->SetActive(isOfLargeShop);
	mContent->SetText(StartText(enLanguage::KEY_TUVO_SSO_TIPS_0 + RandomInt(0, TipCount)));
	if (target == BuildSystemConfig::TARGET_google)
		Service<GamesService>().Enable(true);
}

void UIDownLoad::SetSlider(bool show)
{
	mSlider->GetObject().SetActive(show);
}

void UIDownLoad::StartDecompression(Handler<> callback)
{
	OnDownloadFinish = std::move(callback);
	GetObject().SetActive(true);
	AssetBundleMgr::InitlizeAssetBundle(
		Bind<&UIDownLoad::OnAssetBundleInitFinish>(this), Bind<&UIDownLoad::OnAssetBundleProgress>(this));
}

void UIDownLoad::OnAssetBundleProgress(const DownLoadProgress &progress)
{
	try {
		mSlider->SetValue(float(progress.fProgress / 100));
		mTitle->SetText(Caption(progress));
	} catch (const std::exception &error) {
		LogError(std::string("OnAssetBundleProgress:") + error.what());
		GameRes::ReturnBoot();
	}
}

void UIDownLoad::OnAssetBundleInitFinish(bool isWhole, const std::string &strErrMsg)
{
	LogInfo("OnAssetBundleInitFinish bOK : " + std::string(isWhole ? "1" : "0") + " strErrMsg : " + strErrMsg);
	if (!isWhole) {
		startBox::Ask(enLanguage::KEY_START_DAMAGED, enLanguage::KEY_START_QUIT, enLanguage::KEY_START_AGAIN,
			Bind<&UIDownLoad::HandleTryAgain>(this));
		return;
	}
	mSlider->SetValue(1);
	SetSlider(false);
	UnpackAside(AssetBundleMgr::Find(gardenGround).Picture()); // needed when the sign-in is done
	DoDownloadFinish();
	mFinish = true;
}

void UIDownLoad::HandleTryAgain(enClickType button)
{
	UIMessageBoxSgl::PopHidden();
	if (button == enClickType::enType_YES)
		StartDecompression(OnDownloadFinish);
	else
		Quit();
}

void UIDownLoad::ShowLoginButtons()
{
	mContent->GetObject().SetActive(false);
	SetSlider(false);
	AnalyticsManager::GetInstance().Event("user_login_click", {{"button", "auto"}});
	if (Preferences::GetText(LocalConstKey::SSOUserID).empty())
		OnGuestClick();
	else if (BuildSystemConfig::IsChannelBuild())
		DoRealLogin(); // the channel's own app provides the account
	else
		SignInByLink();
}

void UIDownLoad::SignInByLink()
{
	mIsAwaitingKeyRing = true;
	mNetObj->SetActive(true);
	CallLater<&UIDownLoad::TellKeyRing>(KeyRingWait);
	ProtectedStore::Get(gardenKeys::TokenName(), Bind<&UIDownLoad::OnToken>(this));
}

// Tries the key ring again. The desktop asks for its password only once; later tries just check whether it is unlocked
// now.
void UIDownLoad::AskKeyRingAgain()
{
	ProtectedStore::Get(gardenKeys::TokenName(), Bind<&UIDownLoad::OnToken>(this), true);
}

void UIDownLoad::OnToken(const std::optional<std::string> &token)
{
	if (!mIsAwaitingKeyRing)
		return; // the player has chosen another way to sign in meanwhile
	if (!token) {
		CallLater<&UIDownLoad::AskKeyRingAgain>(KeyRingWait);
		return TellKeyRing();
	}
	const std::string user = Preferences::GetText(LocalConstKey::SSOUserID);
	if (!token->empty() && (!BuildSystemConfig::IsHomeServer() || IsHomeUser(user, *token)))
		return LogInAs(Preferences::GetText(LocalConstKey::SSOType), user, *token);
	gardenKeys::Unlink();
	Announcements::GetInstance().Add({.text = startText::LinkLost});
	LogInAs("", "", "");
}

void UIDownLoad::TellKeyRing()
{
	CancelCalls<&UIDownLoad::TellKeyRing>();
	Say(startText::KeyRingLocked);
	if (!mLoginForm->IsActive())
		ShowLoginForm();
}

void UIDownLoad::OnGuestClick()
{
	gardenKeys::ChooseGuest();
	LogInAs("", "", "");
}

void UIDownLoad::OnGamesServiceClick()
{
	if (!HasService<GamesService>())
		return TellNoSuchService();
	Service<GamesService>().SignIn(Bind<&UIDownLoad::OnGamesServiceAnswer>(this));
}

void UIDownLoad::OnGamesServiceAnswer(bool isSignedIn)
{
	if (isSignedIn)
		LogInAs(LocalConstKey::SSOGooglePrefix, Service<GamesService>().UserId(), Service<GamesService>().UserToken());
	else
		TellFailure(Service<GamesService>());
}

void UIDownLoad::OnSocialNetworkClick()
{
	if (!HasService<SocialNetwork>())
		return TellNoSuchService();
	Service<SocialNetwork>().SignIn({"public_profile"}, Bind<&UIDownLoad::OnSocialNetworkAnswer>(this));
}

void UIDownLoad::OnSocialNetworkAnswer(const SocialNetwork::Answer &answer)
{
	if (answer.isSignedIn)
		LogInAs(LocalConstKey::SSOFacebookPrefix, answer.userId, answer.token);
	else
		TellFailure(Service<SocialNetwork>());
}

void UIDownLoad::LogInAs(const std::string &type, const std::string &user, const std::string &token)
{
	gardenKeys::signedIn = {type, user, token};
	DoRealLogin();
}

void UIDownLoad::DoRealLogin()
{
	LoginManager &login = LoginManager::GetInstance();
	login.StopPingTick();
	mIsAwaitingKeyRing = false;
	CancelCalls<&UIDownLoad::TellKeyRing>();
	CancelCalls<&UIDownLoad::AskKeyRingAgain>();
	HideLoginForm();
	LogInfo("DoRealLogin Start");
	QVNetworkManager::Close();
	login.Connect();
	UINetTipsSgl::Show(false);
}

void UIDownLoad::HideLoginForm()
{
	mNetObj->SetActive(true);
	mLoginForm->SetActive(false);
	mAnswered.clear();
	AwaitAnswer();
}

void UIDownLoad::AwaitAnswer()
{
	StopWaiting();
	CallLater<&UIDownLoad::TellSilence>(QuietWait);
	CallLater<&UIDownLoad::ReShowLoginForm>(LongestLogin);
}

void UIDownLoad::StopWaiting()
{
	CancelCalls<&UIDownLoad::TellSilence>();
	CancelCalls<&UIDownLoad::ReShowLoginForm>();
	mContent->GetObject().SetActive(false);
}

void UIDownLoad::WaitForPlayer(bool isOn)
{
	mNetObj->SetActive(!isOn);
	if (isOn)
		StopWaiting();
	else
		AwaitAnswer();
}

void UIDownLoad::TellSilence()
{
	Say(startText::NoServer);
}

void UIDownLoad::Say(int text)
{
	mContent->SetText(StartText(text));
	mContent->GetObject().SetActive(true);
}

void UIDownLoad::WaitLonger(int command)
{
	if (IsCallPending<&UIDownLoad::ReShowLoginForm>() && mAnswered.insert(command).second)
		AwaitAnswer();
}

// Shows the form when the sign-in takes too long, and chooses another zone, which may answer. The attempts continue
// meanwhile, and so the text about them stays.
void UIDownLoad::ReShowLoginForm()
{
	LoginManager::GetInstance().ConnectedFailReSetZoneID();
	ShowLoginForm();
}

void UIDownLoad::EndLogin()
{
	StopWaiting();
	ShowLoginForm();
}

void UIDownLoad::ShowLoginForm()
{
	mNetObj->SetActive(false);
	mLoginForm->SetActive(true);
	mZoneList->Open();
	UINetTipsSgl::Hidden();
}
