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

// Keeping the connection: signs of life, connecting again, and what the player hears when it does not work.

namespace {
constexpr float PingPeriod = 3; // all in seconds
constexpr float ConnectPeriod = 5;
constexpr float LongestSilence = 15; // since the last answer on the way to the board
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
	constexpr int Unsteady = 10'000; // milliseconds; less is only the connection's delay
	const std::int64_t back = ServerClock::GetServerTimeMs() - std::int64_t(message.scPing->iTimeMilliseconds);
	ServerClock::m_ServerTimeMS = std::int64_t(message.scPing->iTimeMilliseconds);
	if (const std::shared_ptr<PlayerMap> map = OpenMap::Get(); map && back > Unsteady)
		map->timers.SetBack(back);
}

// Every attempt that fails comes here again: the next one follows soon, and the player is told once.
void LoginManager::OpenReLogin()
{
	const double pause = mConnectTime + ShortestConnectPause - Time::Game();
	StopConnectTick();
	CallEvery<&LoginManager::ConnectTick>(std::max(0.0, pause), ConnectPeriod);
	if (!IsCallPending<&LoginManager::ReLoginTips>() && !IsReLoginTipsOpen())
		CallLater<&LoginManager::ReLoginTips>(NoticeDelay);
}

// A server may let the game connect, and then say nothing.
void LoginManager::WaitForSignIn()
{
	StopConnectTick();
	CallEvery<&LoginManager::SilenceTick>(LongestSilence, LongestSilence);
}

// Each answer on the way shows that the connection is alive, however slow: the waiting time begins anew.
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

// Called when the player is signed in again, or the road is left. A connection alone does not end the notice.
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
		StartPingTick(0); // the server gets the whole time for an answer anew
}

// While the game was away, no frame has moved the clocks.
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
	LeaveRoad(); // else both devices would keep throwing each other out
	WaitForPlayer();
	TellKickOff();
}

// Repeated, because between two scenes there is no place for a box. A board that is still being loaded is given up: it
// would end in another sign-in, which throws out the device that plays now.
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
