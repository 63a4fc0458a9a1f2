#include "board/TileMapEditorManager.h"
#include "config/enLanguage.h"
#include "core/CommonConfig.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "core/TimeManager.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "login/GardenChoice.h"
#include "login/LoginEvents.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "login/UILogo.h"
#include "net/QVNetworkManager.h"
#include "net/Request.h"
#include "platform/PlayerElsewhere.h"
#include "records/gs_login.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/UINetTipsSgl.h"

// The part of LoginManager that keeps the connection: pings, new attempts to connect, and what the player is told when
// they fail.

namespace {
constexpr float PingPeriod = 3; // these are in seconds, except the last one
constexpr float ConnectPeriod = 5;
constexpr float LongestSilence = 15; // since the server's last answer, during the sign-in
constexpr float ShortestConnectPause = 1;
constexpr float NoticeDelay = 60;
constexpr float KickOffPeriod = 0.5f;
constexpr double LongestPause = 180; // in the background
constexpr int OwnPingTime = 20;      // milliseconds that the client itself takes
}

void LoginManager::StartPingTick(float startTime)
{
	StopPingTick();
	mPongTime = Time::Frame();
	CallEvery<&LoginManager::PingTick>(startTime, PingPeriod);
}

void LoginManager::StopPingTick()
{
	CancelCalls<&LoginManager::PingTick>();
}

void LoginManager::PingTick()
{
	PingTickProcess();
	CheckPingResult();
}

void LoginManager::PingTickProcess()
{
	SendRequest(GSProto::CMD_PING);
	mPingTime = Time::Real();
	SendRequest(GSProto::CMD_KEEP_ALIVE);
}

void LoginManager::CheckPingResult()
{
	if (mPongTime + CommonConfig::PingInterval >= Time::Frame())
		return;
	StopPingTick();
	OpenReLogin();
}

void LoginManager::OnPing(const GSProto::SCMessage &message)
{
	mPongTime = Time::Frame();
	const int milliseconds = int((Time::Real() - mPingTime) * 1000) - OwnPingTime;
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_USER_PING, EventArgs_UserPingInfo{milliseconds});
	constexpr int Unsteady = 10'000; // milliseconds; smaller differences are only the connection's delay
	const std::int64_t back = ServerClock::GetServerTimeMs() - std::int64_t(message.scPing->iTimeMilliseconds);
	ServerClock::m_ServerTimeMS = std::int64_t(message.scPing->iTimeMilliseconds);
	if (const std::shared_ptr<PlayerMap> map = OpenMap::Get(); map && back > Unsteady)
		map->timers.SetBack(back);
}

// Schedules the next attempt to reconnect, and tells the player if it takes long. Also called after each failed
// attempt.
void LoginManager::OpenReLogin()
{
	const double pause = mConnectTime + ShortestConnectPause - Time::Game();
	StopConnectTick();
	CallEvery<&LoginManager::ConnectTick>(std::max(0.0, pause), ConnectPeriod);
	if (!IsCallPending<&LoginManager::ReLoginTips>() && !IsReLoginTipsOpen())
		CallLater<&LoginManager::ReLoginTips>(NoticeDelay);
}

// Limits the time for the sign-in: a server may accept the connection, and then never answer.
void LoginManager::WaitForSignIn()
{
	StopConnectTick();
	CallEvery<&LoginManager::SilenceTick>(LongestSilence, LongestSilence);
}

// Restarts the waiting time of WaitForSignIn. Each answer shows that the connection is alive, however slow it is.
void LoginManager::OnStepAnswered(int command)
{
	if (!IsCallPending<&LoginManager::SilenceTick>())
		return;
	WaitForSignIn();
	if (Ref<UILogo> logo = UILogo::GetInstanceWithoutCreate())
		logo->WaitLonger(command);
}

void LoginManager::StopConnectTick()
{
	CancelCalls<&LoginManager::ConnectTick>();
	CancelCalls<&LoginManager::SilenceTick>();
}

void LoginManager::ReConnect()
{
	mConnectTime = Time::Game();
	StopPingTick();
	LogInfo("ReConnect Close");
	QVNetworkManager::Close();
	if (ThisDevice().Network() != NetworkKind::None) {
		Connect();
		if (!UILogo::GetInstanceWithoutCreate()) // the logo scene shows the wait itself, and perhaps a form to fill in
			UINetTipsSgl::Show();
		return;
	}
	if (!IsReLoginTipsOpen())
		startBox::Tell(enLanguage::KEY_DOWNLOAD_NONETWORK_TIPS, enLanguage::KEY_GIFT_AD_8_NAME,
			Bind<&LoginManager::HandleReLoginCallBack>(this));
}

void LoginManager::ReLoginTips()
{
	if (GardenChoice::GetInstance().IsAsking())
		return CallLater<&LoginManager::ReLoginTips>(NoticeDelay);
	startBox::Tell(enLanguage::KEY_DISCONECT_TIPS, enLanguage::KEY_GIFT_AD_8_NAME,
		Bind<&LoginManager::HandleReLoginCallBack>(this), true);
}

// Called when the player is signed in again, or the sign-in is given up. A connection alone does not close the message.
void LoginManager::StopReLoginTips()
{
	CancelCalls<&LoginManager::ReLoginTips>();
	if (IsReLoginTipsOpen())
		UIMessageBoxSgl::PopHidden();
}

bool LoginManager::IsReLoginTipsOpen()
{
	return startBox::IsOpen(Bind<&LoginManager::HandleReLoginCallBack>(this));
}

void LoginManager::HandleReLoginCallBack(enClickType)
{
	UIMessageBoxSgl::PopHidden();
	ReturnToLogo();
}

void LoginManager::OnPause(bool isPaused)
{
	const bool isBack = mbPause && !isPaused;
	mbPause = isPaused;
	if (isPaused)
		mPauseTime = mLastFrame;
	if (!isBack || mLoginState == enLoginState_Begin)
		return;
	const double away = DateTime::Uptime() - mPauseTime;
	const bool isLong = away > LongestPause;
	PassTimeAway(away);
	if (isLong && !isCallSDKing)
		return ReturnToLogo();
	if (!isLong && mLoginState == enLoginState_ConnetedFastRs)
		StartPingTick(0); // the server gets the full time for an answer again
}

// Advances the clocks by the time that the game was in the background, where no frame has done so.
void LoginManager::PassTimeAway(double seconds)
{
	if (seconds <= 0)
		return;
	ServerClock::m_ServerTimeMS = ServerClock::m_ServerTimeMS + std::int64_t(seconds * 1000);
	TimeManager::GetInstance().PassTime(seconds);
}

void LoginManager::OnKickOff(const GSProto::SCMessage &message)
{
	if (!message.scKickOff || message.scKickOff->iReason < 0)
		return;
	mKickOffText = message.scKickOff->iReason == GSProto::enKickOffReason_SameAccount
					   ? enLanguage::KET_KICKOFF_TIPS
					   : enLanguage::KEY_DOWNLOAD_SERVERBUSY_TIPS;
	LeaveRoad(); // otherwise both devices would sign each other out again and again
	WaitForPlayer();
	TellKickOff();
}

// Tells the player why the server has signed him out. Repeats this, because a message box cannot open between two
// scenes. Stops loading a board: at its end the game would sign in again, and sign out the device that plays now.
void LoginManager::TellKickOff()
{
	const OnEventCallBack callback = Bind<&LoginManager::HandleKickOff>(this);
	if (!FindObject("UIRootCache"))
		TileMapEditorManager::GiveUpLoading();
	else if (!startBox::IsOpen(callback))
		startBox::Tell(mKickOffText, enLanguage::KEY_RESULT_OK, callback);
	CallLater<&LoginManager::TellKickOff>(KickOffPeriod);
}

void LoginManager::HandleKickOff(enClickType)
{
	Quit();
}
