#include "login/LoginManager.h"

#include "board/TileMapEditorManager.h"
#include "config/PVEFactory.h"
#include "config/PreRunManager.h"
#include "config/QVAudioSgl.h"
#include "config/enLanguage.h"
#include "core/AnalyticsManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "engine/Log.h"
#include "engine/NotesClaim.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Touches.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/SignIn.h"
#include "login/Announcements.h"
#include "login/GardenChoice.h"
#include "login/ServerMessages.h"
#include "login/StartBox.h"
#include "login/UILogo.h"
#include "login/UINewVersionSgl.h"
#include "model/Ledger.h"
#include "net/BattleMessages.h"
#include "net/QVNetworkManager.h"
#include "net/Request.h"
#include "platform/AdManager.h"
#include "platform/NativeBridgeManager.h"
#include "records/gs_battle_room.h"
#include "records/gs_battle_scene.h"
#include "records/gs_login.h"
#include "tutorial/GuideManager.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/PendingJump.h"
#include "windows/UINetTipsSgl.h"
#include "windows/UIRootCacheManager.h"

#include <algorithm>

DESCRIBE(LoginManager)

namespace {
constexpr int ArenaLevel = 2001;

void StartSocialNetwork()
{
	SocialNetwork &network = Service<SocialNetwork>();
	if (network.IsInitialised())
		return network.Activate();
	auto activate = [] {
		if (Service<SocialNetwork>().IsInitialised())
			Service<SocialNetwork>().Activate();
		else
			LogInfo("the social network does not start");
	};
	network.Initialise(activate, [](bool hidesGame) { Time::SetScale(hidesGame ? 0 : 1); });
}
}

void LoginManager::OnCreated()
{
	AdManager::GetInstance().EnableAd(true);
	StartSocialNetwork();
	Announcements::GetInstance();
	GardenChoice::GetInstance();
}

void LoginManager::OnStart()
{
	Service<CrashReporter>().Start(BuildSystemConfig::CRASH_REPORTER_ID);
	Service<CrashReporter>().EnableHandler();
	Preferences::SetInt(LocalConstKey::SwitchScreen, 1);
	PreRunManager::GetInstance().Init();
	PBNetworkWrapper::Init();
	PBNetworkWrapper::mConnectEvent.Add(Bind<&LoginManager::OnConnectResult>(this));
	PBNetworkWrapper::mRecvEvent.Add(Bind<&LoginManager::OnRecvPackage>(this));
	PBNetworkWrapper::mBulletAppearEvent.Add(
		[](const BulletListMsg &bullets) { LogInfo("OnBulletAppear : " + ToText(bullets.szBulletList.size())); });
	QVNetworkManager::mNotStartedEvent.Add([this] { TestHosts(); });
	GuideManager::GetInstance(); // must subscribe to taps before the blocks do, which may be gone after one
	TileMapEditorManager::onNothingToPlay.Add(Bind<&LoginManager::TellDamage>(this));
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_GLOBAL_SDK_MSG, Bind<&LoginManager::HandleSDKMsgEvent>(this))
		.SubscribeEvent(EVENT_GLOBAL_CMD_QUERY_ASSETS, Bind<&LoginManager::HandleAssetsEvent>(this));
}

void LoginManager::OnDestroyed()
{
	QVNetworkManager::Close();
}

void LoginManager::OnFrame()
{
	ServerClock::m_ServerTimeMS = ServerClock::m_ServerTimeMS + std::int64_t(Time::Delta() * 1000);
	mLastFrame = DateTime::Uptime();
	const bool wasBackKeyHeld = std::exchange(mIsBackKeyHeld, Input::IsBackKeyHeld());
	if (mIsBackKeyHeld && !wasBackKeyHeld)
		GoBack();
	StepRoad();
	QVNetworkManager::RunNetwork();
}

// Handles the back key. A player who has to update can only do so, or leave.
void LoginManager::GoBack()
{
	const Ref<UILogo> logo = UILogo::GetInstanceWithoutCreate();
	if (logo && logo->AskToLeave())
		return;
	const Ref<UINewVersion> update = UIMessageBoxSgl::GetOpen() ? nullptr : UINewVersionSgl::GetOpen();
	if ((update && !update->IsError()) || !UIRootCacheManager::GoBack())
		ConfirmExitGame();
}

// Takes at most one step towards the game server in each frame. Other steps are taken when the server answers.
void LoginManager::StepRoad()
{
	switch (mLoginState) {
	case enLoginState_ConnecedRs:
		return SendQueryRsList();
	case enLoginState_QueryedRs:
		return ChooseGameServer();
	case enLoginState_GetedFastRs:
		return ConnectToGameServer();
	default:
		return;
	}
}

void LoginManager::SendQueryRsList()
{
	SendRequest(GSProto::CMD_GET_RSLIST);
	mLoginState = enLoginState_QueryingRs;
}

void LoginManager::OnRsList(const GSProto::SCMessage &message)
{
	mRsList = message.scRsList ? message.scRsList->szIpList : std::vector<std::string>();
	if (std::erase_if(mRsList, [](const std::string &address) { return address.substr(0, address.find(':')).empty(); }))
		LogWarning("the router server names a game server without an address");
	mLoginState = enLoginState_QueryedRs;
}

// Chooses a game server at random. When the router server is the game server itself, signs in on the same connection.
void LoginManager::ChooseGameServer()
{
	if (mRsList.empty())
		mFastRouterServer = mStrRouterServer;
	if (mRsList.empty() || (mRsList.size() == 1 && mRsList[0] == mStrRouterServer)) {
		mLoginState = enLoginState_ConnetedFastRs;
		return SendRsReq();
	}
	OnSelectFastAddress(mRsList[RandomInt(0, mRsList.size())]);
}

void LoginManager::OnSelectFastAddress(const std::string &address)
{
	mFastRouterServer = address;
	mLoginState = enLoginState_GetedFastRs;
}

void LoginManager::ConnectToGameServer()
{
	const std::vector<std::string> parts = Split(mFastRouterServer, ':');
	const std::optional<int> port = parts.size() > 1 ? ReadPort(parts[1]) : std::nullopt;
	PBNetworkWrapper::Connect(parts[0], port ? *port : GetRSPort(nullptr));
	mLoginState = enLoginState_ConnetingFastRs;
}

void LoginManager::OnRecvPackage(const GSProto::SCMessage &message)
{
	struct Case {
		int command;
		void (LoginManager::*handle)(const GSProto::SCMessage &);
		bool isStep = false; // whether the answer leads to the next step of the sign-in; ignored after LeaveRoad
	};
	static constexpr Case cases[] = {
		{GSProto::CMD_PING, &LoginManager::OnPing},
		{GSProto::CMD_GET_RSLIST, &LoginManager::OnRsList, true},
		{GSProto::CMD_RS_AUTH, &LoginManager::OnAuth, true},
		{GSProto::CM_QUERY_ACCOUNT_PROFILE, &LoginManager::OnProfile, true},
		{GSProto::CM_SET_ACCOUNT_PROFILE, &LoginManager::OnProfileSet, true},
		{GSProto::CMD_QUERY_SEGMENT, &LoginManager::OnProgress, true},
		{GSProto::CMD_REQ_IF_SKIP_GUID, &LoginManager::OnTutorialAnswer, true},
		{GSProto::CMD_KICK_OFF, &LoginManager::OnKickOff},
		{GSProto::CMD_VERSION_MUSTUPDATE, &LoginManager::OnMustUpdate},
		{GSProto::CMD_ERROR_MSG, &LoginManager::OnError},
	};
	const auto known = std::ranges::find(cases, message.iCmd, &Case::command);
	if (known == std::end(cases))
		return HearServer(message);
	if (known->isStep && mLoginState == enLoginState_Begin)
		return;
	if (known->isStep)
		OnStepAnswered(message.iCmd);
	(this->*known->handle)(message);
}

// Ends the sign-in: a server that demands an update accepts no further attempt either.
void LoginManager::OnMustUpdate(const GSProto::SCMessage &message)
{
	LeaveRoad();
	WaitForPlayer();
	notesClaim::LetGo();
	HearServer(message);
}

// Before the board opens, an error ends the sign-in: no other answer will come.
void LoginManager::OnError(const GSProto::SCMessage &message)
{
	HearServer(message);
	if (UILogo::GetInstanceWithoutCreate() && IsCallPending<&LoginManager::SilenceTick>())
		GiveUpSignIn();
}

void LoginManager::OnConnectResult(bool isSuccess)
{
	if (mLoginState == enLoginState_Begin)
		return; // LeaveRoad was called meanwhile; the logo scene will connect again
	if (!isSuccess)
		return OnConnectFailed();
	if (mLoginState == enLoginState_ConnetingFastRs) {
		mLoginState = enLoginState_ConnetedFastRs;
		LogInfo("OnConnectResult Call SendRsReq");
		SendRsReq();
	} else if (mLoginState == enLoginState_ConnectingRs) {
		mLoginState = enLoginState_ConnecedRs;
	}
	AnalyticsManager::GetInstance().Event("connect_success");
	WaitForSignIn();
}

// Also called when an open connection is lost.
void LoginManager::OnConnectFailed()
{
	const NetZone *zone = GetNetZone(Preferences::GetInt(LocalConstKey::ZoneId, -1));
	if (!strConnectFailIP.empty() || zone)
		LogError("connect " + (strConnectFailIP.empty() ? zone->mServerIP : strConnectFailIP) + " fail");
	AnalyticsManager::GetInstance().Event("connect_fail");
	OpenReLogin();
}

void LoginManager::LeaveRoad()
{
	StopPingTick();
	StopConnectTick();
	StopReLoginTips();
	Ledger::GetInstance().ForgetCallers();
	mLoginState = enLoginState_Begin;
}

void LoginManager::ReturnToLogo()
{
	LeaveRoad();
	TileMapEditorManager::LeaveBoard();
	if (Ref<QVAudioSgl> audio = QVAudioSgl::GetInstanceWithoutCreate())
		audio->Stop();
	mMainTap = -1;
	pendingJump = -1;
	LoadScene("UILogo");
}

// Called when the maps or the elements are damaged, so that no board can open. The player can try again from the start.
void LoginManager::TellDamage()
{
	startBox::Tell(enLanguage::KEY_START_DAMAGED, enLanguage::KEY_START_AGAIN, [this](enClickType) {
		UIMessageBoxSgl::PopHidden();
		ReturnToLogo();
	});
}

void LoginManager::Logout()
{
	LogInfo("LoginManager Logout");
	GetInstance().StopPingTick();
	QVNetworkManager::Close();
	UINetTipsSgl::Hidden();
}

void LoginManager::ConfirmExitGame()
{
	if (BuildSystemConfig::IsChannelBuild())
		return NativeBridgeManager::GetInstance().SimpleExit();
	// A message box with another question stays open, as its caller waits for the answer.
	const OnEventCallBack callback = Bind<&LoginManager::HandleExitGame>(this);
	if (!UIMessageBoxSgl::GetOpen() || startBox::IsOpen(callback))
		startBox::AskToLeave(callback, true);
}

void LoginManager::HandleExitGame(enClickType button)
{
	UIMessageBoxSgl::PopHidden();
	if (button == enClickType::enType_YES)
		Quit();
}

void LoginManager::EnterBattle(const GSProto::CMD_FAST_JOINGAME_SC &game)
{
	mLoginState = enLoginState_Game;
	mIsGuide = game.bGuide;
	mIsGuideFin = game.bGuideFinish;
	mIsGuideBattle = game.bGuideBattle;
	mFightRule = game.iRule;
	mGameSecondType = game.iSecondRule;
	mPVELevelID = game.iGamePVENodeID;
	if (mGameSecondType == GSProto::GameSecondType_PVE) {
		mPVEFight = true;
		mArenaFight = mPVELevelID == ArenaLevel;
	}
	mBanMove = false;
	mFromLogo = false;
	AnalyticsManager &analytics = AnalyticsManager::GetInstance();
	if (mPVELevelID == 1)
		analytics.Event("first_battle_start");
	analytics.PlayBattleStartEvent(mFightRule);
	if (const auto &level = PVEFactory::GetInstance().PvELevelItem(mPVELevelID))
		analytics.OnMissionBegin(Format("{0}-{1}", level->mAreaId, mPVELevelID));
}
