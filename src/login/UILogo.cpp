#include "login/UILogo.h"

#include "config/QVAudioSgl.h"
#include "config/enLanguage.h"
#include "core/AnalyticsManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/VersionData.h"
#include "engine/DateTime.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/Web.h"
#include "engine/World.h"
#include "engine/ui/Label.h"
#include "login/GameRes.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "login/UIDownLoad.h"
#include "model/OwnPlayer.h"
#include "net/Request.h"
#include "platform/NativeBridgeManager.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(UILogo, mUIDownLoad, mLogoAudio)

namespace {
constexpr float FirstTry = 1; // seconds
constexpr float NextTry = 7;
constexpr float LongestSearch = 7; // seconds until the player is told that no server answers
constexpr int AccountStart = 8;    // how many letters of an account's id are shown

// Adds the time to an address, so that no cache answers with an old document.
std::string WithTime(const std::string &address)
{
	return address + "?time=" + ToText(DateTime::UtcNow().SecondsSince(DateTime::UnixStart()));
}

void Note(const char *event)
{
	AnalyticsManager::GetInstance().Event(event);
}
}

void UILogo::OnCreated()
{
	mHeldTasks.emplace();
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_SEGMENT_EVENT, Bind<&UILogo::HandleSegmentEvent>(this));
}

void UILogo::OnStart()
{
	if (BuildSystemConfig::IsChannelBuild())
		NativeBridgeManager::GetInstance().SimpleInit();
	logoInit();
	QVAudioSgl::GetInstance().PlayUISoundEffect(mLogoAudio);
	Preferences::SetInt(LocalConstKey::_3DView, 1);
}

void UILogo::OnDestroyed()
{
	mHeldTasks.reset();
	Time::SetScale(1); // OnFocus may have stopped the time
}

void UILogo::OnFocus(bool hasFocus)
{
	Time::SetScale(hasFocus ? 1 : 0);
	if (BuildSystemConfig::IsChannelBuild() && hasFocus && !NativeBridgeManager::GetInstance().isCallLogin &&
		mUIDownLoad->getDownloadFinishState())
		processLogin();
}

void UILogo::logoInit()
{
	LoginManager::GetInstance().mFromLogo = true;
	std::string base = NativeBridgeManager::GetInstance().GetConfigJsonUrl();
	if (base.empty())
		base = BuildSystemConfig::GAME_SERVER_HOST;
	LogInfo("LoginHttpUrl : " + base);
	const std::string &phase = BuildSystemConfig::BUILD_PHASE;
	if (phase != "alpha" && phase != "beta")
		base = BuildSystemConfig::GAME_SERVER_FALLBACK_HOST + base.substr(std::min(base.rfind('/'), base.size()));
	gardenKeys::ChooseServer(base);
	mHttpUrl = WithTime(base);
	TryAgainAndAgain();
}

void UILogo::TryAgainAndAgain()
{
	CancelCalls<&UILogo::GotoDownLoading>();
	CallEvery<&UILogo::GotoDownLoading>(FirstTry, NextTry);
}

void UILogo::GotoDownLoading()
{
	if (ThisDevice().Network() == NetworkKind::None) {
		Note("NotReachable");
		return badNetTip();
	}
	Note("check_net");
	LogInfo("mHttpUrl:" + mHttpUrl);
	GetSend(mHttpUrl);
	mHttpUrl = WithTime(BuildSystemConfig::GAME_SERVER_HOST);
	if (!IsCallPending<&UILogo::badNetTip>())
		CallLater<&UILogo::badNetTip>(LongestSearch);
}

// Requests the start-up document. Several requests may be under way; the first valid document counts.
Routine UILogo::GetSend(std::string url)
{
	const WebAnswer answer = co_await WebGet(url);
	if (mHasDocument)
		co_return;
	const std::optional<LoginJosnData> document =
		answer.error.empty() ? LoginJosnData::Read(answer.text) : std::nullopt;
	if (!document) {
		LogError(answer.error.empty() ? " loginJosnData is null !!! " : answer.error);
		Note("check_json_fail");
		co_return TryAgainAndAgain();
	}
	mHasDocument = true;
	CancelCalls<&UILogo::badNetTip>();
	CancelCalls<&UILogo::GotoDownLoading>();
	if (IsBadNetTipOpen())
		UIMessageBoxSgl::PopHidden();
	Note("check_json_success");
	LogInfo("JsonText:" + answer.text);
	Accept(*document);
}

void UILogo::Accept(const LoginJosnData &document)
{
	LoginManager &login = LoginManager::GetInstance();
	startDocument::latest = document;
	if (document.IsInMaintenance())
		return Tell(enLanguage::KEY_DOWNLOAD_SERVERBUSY_TIPS, enLanguage::KEY_START_QUIT,
			Bind<&UILogo::HandleServerBusyMessageBoxCallback>(this));
	const VersionData own(BuildSystemConfig::BUILD_VERSION);
	if (VersionData(document.min_version).largerThan(own)) {
		mDownloadAppUrl = document.app_update_url.empty() ? BuildSystemConfig::DOWNLOAD_PAGE : document.app_update_url;
		return TellLowVersion();
	}
	startDocument::accepted = document;
	login.mVersionData = VersionData(document.version);
	login.mExperienceService = own.largerThan(login.mVersionData);
	mUIDownLoad->StartDecompression(Bind<&UILogo::HandleDownLoadFinishEvent>(this));
}

void UILogo::Tell(int text, int button, OnEventCallBack callback)
{
	mUIDownLoad->GetObject().SetActive(true);
	mUIDownLoad->SetSlider(false);
	startBox::Tell(text, button, std::move(callback));
}

void UILogo::badNetTip()
{
	if (IsBadNetTipOpen())
		return;
	const bool hasNetwork = ThisDevice().Network() != NetworkKind::None;
	Tell(hasNetwork ? int(startText::NoServer) : enLanguage::KEY_DOWNLOAD_NONETWORK_TIPS,
		hasNetwork ? enLanguage::KEY_START_QUIT : enLanguage::KEY_GIFT_AD_8_NAME,
		Bind<&UILogo::HandleNotReachableMessageBoxCallback>(this));
}

bool UILogo::IsBadNetTipOpen()
{
	return startBox::IsOpen(Bind<&UILogo::HandleNotReachableMessageBoxCallback>(this));
}

void UILogo::HandleServerBusyMessageBoxCallback(enClickType)
{
	UIMessageBoxSgl::PopHidden();
	Quit();
}

void UILogo::HandleNotReachableMessageBoxCallback(enClickType button)
{
	HandleServerBusyMessageBoxCallback(button);
}

void UILogo::TellLowVersion()
{
	Tell(enLanguage::KEY_DOWNLOAD_LOWVERSION_TIPS, enLanguage::KEY_SHELL_NAME_4,
		Bind<&UILogo::HandleLowVersionMessageBoxCallback>(this));
}

// Opens the page with the new version, and shows the message again: the player can do nothing else here, and may want
// the page again.
void UILogo::HandleLowVersionMessageBoxCallback(enClickType)
{
	ThisDevice().OpenAddress(mDownloadAppUrl);
	TellLowVersion();
}

bool UILogo::AskToLeave()
{
	const OnEventCallBack leaving = Bind<&UILogo::HandleLeaving>(this);
	if (startBox::IsOpen(leaving))
		HandleLeaving(enClickType::enType_NO);
	else if (startBox::IsOpen(Bind<&UILogo::HandleLowVersionMessageBoxCallback>(this)))
		startBox::AskToLeave(leaving, false);
	else
		return false;
	return true;
}

void UILogo::HandleLeaving(enClickType button)
{
	if (button == enClickType::enType_YES)
		Quit();
	else
		TellLowVersion();
}

void UILogo::HandleDownLoadFinishEvent()
{
	LogInfo("=++=HandleDownLoadFinishEvent()=++=");
	mUIDownLoad->EndDownLoad();
	GameRes::Init();
	Note("check_res");
	QVAudioSgl::GetInstance().PlayBGM(enSound::KEY_BGM_CHOOSESEVER, true);
	LoginManager &login = LoginManager::GetInstance();
	login.InitZone();
	mUIDownLoad->GetObject().SetActive(true);
	mUIDownLoad->SetSlider(false);
	if (login.mZones.empty())
		return Tell(enLanguage::KEY_DOWNLOAD_SERVERBUSY_TIPS, enLanguage::KEY_START_QUIT,
			Bind<&UILogo::HandleServerBusyMessageBoxCallback>(this));
	login.TestHosts(Bind<&UILogo::processLogin>(this));
}

void UILogo::processLogin()
{
	mUIDownLoad->ShowLoginButtons();
	Note("check_server");
}

// Called when the player's progress has arrived. Takes the last step before the board: asks to skip the tutorial.
void UILogo::HandleSegmentEvent()
{
	SendRequest(GSProto::CMD_REQ_IF_SKIP_GUID, &GSProto::CSMessage::csReqIfSkip, {.bSkipGuid = true});
}

void UILogo::ShowAccount(const std::string &strUUID)
{
	Ref<Object> account = GetObject().Find("Download/Net/LabelAccount");
	if (Ref<Label> label = account ? account->Get<Label>() : nullptr)
		label->SetText(strUUID.substr(0, AccountStart));
}

void UILogo::SetPveBossCDTime(int id)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile) {
		LogError("playInfoData is null");
		return;
	}
	for (const auto &boss : profile->mPveBossDataList)
		if (boss->iGamePVENodeID == id)
			boss->iLeftTime = 0;
}

void UILogo::ShowLoginForm()
{
	mUIDownLoad->EndLogin();
}

void UILogo::WaitLonger(int command)
{
	mUIDownLoad->WaitLonger(command);
}

void UILogo::WaitForPlayer(bool isOn)
{
	mUIDownLoad->WaitForPlayer(isOn);
}
