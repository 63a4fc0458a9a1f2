#pragma once

#include "core/QVMonoSignleton.h"
#include "core/VersionData.h"
#include "engine/DateTime.h"
#include "engine/Handler.h"
#include "engine/PerRun.h"
#include "engine/Record.h"
#include "engine/Routine.h"
#include "login/CurrentBattle.h"
#include "login/GardenKeys.h"
#include "login/MapScenes.h"
#include "login/NewElements.h"
#include "login/StartDocument.h"
#include "login/TaskTrade.h"
#include "login/URLParam.h"
#include "net/NetZone.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct EventArgs_SDK_Msg;
enum class enClickType;

namespace GSProto {
struct CMD_FAST_JOINGAME_SC;
struct CMD_RS_AUTH_SC;
struct GameAccount;
struct SCMessage;
}

// How far LoginManager has come between a zone's router server and the game server.
enum enLoginState {
	enLoginState_Begin,
	enLoginState_ConnectingRs, // to the router server
	enLoginState_ConnecedRs,   // the next frame asks the router server for game servers
	enLoginState_QueryingRs,
	enLoginState_QueryedRs, // the next frame chooses one of them
	enLoginState_SelectingFastRs,
	enLoginState_GetedFastRs, // the next frame connects to the chosen one
	enLoginState_ConnetingFastRs,
	enLoginState_ConnetedFastRs, // on the game server, signing in or signed in
	enLoginState_SendingFastJoin,
	enLoginState_Game, // in a battle
	enLoginState_Result,
};

// Brings the player to the game server and keeps the connection. It chooses the zone that answers fastest, connects,
// signs in, fetches the profile and opens the board. Names such as LeaveRoad call these steps the road. They are
// repeated when the connection is lost. The logo scene creates this object, which exists for the rest of the run. All
// messages of the server are received in its OnFrame.
//
// Some members are only old names for things that have their own headers now: who signs in (GardenKeys.h), the start-up
// document, the maps' scenes, the battle of the older game modes.
class LoginManager : public QVMonoSignleton<LoginManager> {
public:
	// Two start-up documents, whose names differ only in the order of two letters. The first is the last document
	// received, even if it does not let this build play; the second is the last document that does.
	const std::optional<LoginJosnData> &mLoginJsonData = *startDocument::latest;
	const std::optional<LoginJosnData> &mLoginJosnData = *startDocument::accepted;
	VersionData mVersionData{"0.0.0.0"};
	bool mExperienceService = false; // whether this build is newer than the live one; it then has its own zones

	// Zones. The chosen one is saved as "ZoneId" in the Preferences; every start chooses the fastest one.
	void InitZone();
	// Measures the delay of all zones at once, which takes a second at most, chooses the fastest zone, and calls back.
	// Without any zone it never calls back.
	void TestHosts(Handler<> onFastestTested = {});
	// Measures the delay of one zone, however long that takes. Chooses the zone if none has been chosen yet.
	Routine OrvanePing(NetZone zone);
	const NetZone *GetNetZone(int id) const;
	// Chooses the next zone of the list, after a sign-in that has failed.
	void ConnectedFailReSetZoneID();
	int GetRSPort(const NetZone *zone) const;
	std::vector<NetZone> mZones; // after a measurement, sorted by delay

	// Connects to the chosen zone's router server. The following steps up to the board are then taken one by one.
	void Connect();
	void SetLoginState(enLoginState state) { mLoginState = state; }
	// Sets the address of the game server, with or without its port. The next frame connects to it.
	void OnSelectFastAddress(const std::string &address);
	// Stops connecting and signing in, until the logo scene starts both again. The connection stays open, as data may
	// still be on its way to the server.
	void LeaveRoad();
	// Returns to the logo scene.
	void ReturnToLogo();
	// Only closes the connection.
	static void Logout();

	std::string &mSSOType = gardenKeys::signedIn->type;
	std::string &mSSOUserID = gardenKeys::signedIn->user;
	std::string &mSSOToken = gardenKeys::signedIn->token;
	GSProto::GameAccount GetGameAccount() const;

	// Stops the sign-in, and its time limits, while the player has to decide something first. GoOn continues it.
	void WaitForPlayer();
	void GoOn(const GSProto::CMD_RS_AUTH_SC &answer);

	// Starts to send a ping every few seconds, the first after `startTime` seconds.
	void StartPingTick(float startTime);
	void StopPingTick();
	// Closes the connection, connects again, and signs in again.
	void ReConnect();

	void ConfirmExitGame();

	// For the screens. Addresses that the start-up document lacks are empty.
	std::string GetHomeSiteUrl() const { return startDocument::HomeSiteUrl(); }
	std::string GetUrl(const std::string &strUrl) const { return GetHomeSiteUrl() + strUrl; } // a page of that site
	std::string GetFeedbackUrl() const { return startDocument::FeedbackUrl(); }
	std::string GetShareUrl() const { return startDocument::ShareUrl(); }
	// Fetches the news, and raises EVENT_NEWS_RED with whether they have changed.
	Routine SetAnnouncement();
	std::string mNewsJosn;
	// Fetches the live information, and then asks the server for new mail.
	Routine SetLive();
	std::string mLiveInfoJosn;
	// Asks whether an account at another company is linked to a player already. The answer comes as
	// EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT. A server that checks sign-ins answers only with a valid token.
	static void SendQueryBindAccountRequest(
		int accountType, const std::string &strAccountID, const std::string &strChannel, const std::string &token = "");
	static void SendDelAccountRequest();
	static void SendCDKeyCovertReward(const std::string &strCDKey); // redeems the code of a gift card
	static void CopyTextToClipBoard(const std::string &text);
	static bool isContainElement() { return newElements::Has(); }
	static bool isContainElement(bool isMain) { return newElements::Has(isMain); }
	static void RemoveNewElement(int iElementID) { newElements::Remove(iElementID); }
	// Asks the server for the account's assets, after some seconds.
	void SendQueryAssetsRequest(float fDelay);
	static void SendQueryAssetsRequest();

	void LoadDiyMapScene(int mode, int activityId) { mapScenes::LoadDiyMapScene(mode, activityId); }
	void LoadMainScene() { mapScenes::LoadMainScene(); }
	void LoadInstanceScene() { mapScenes::LoadInstanceScene(); }

	// Notices of the server, for a banner that no screen has so far. GetBannerContent returns the first one until it is
	// removed; an empty text when there is none.
	std::vector<std::string> mBannerList;
	std::string GetBannerContent() const { return mBannerList.empty() ? "" : mBannerList.front(); }
	void RemoveBannerContent();

	bool &mFromLogo = *comesFromLogo;
	int mMainTap = 0;
	bool &mfreeRefrshTask = *isTaskTradeFree;

	// For the battle modes. A link from outside the game can name a room.
	void HandleOpenURL(const std::string &urlMsg) { mURLParam.Open(urlMsg); }
	const URLParam &GetURLParam() const { return mURLParam; }
	URLParam mURLParam;
	void CreateLocalPlayer() {} // the board has no figure of the player
	void EnterBattle(const GSProto::CMD_FAST_JOINGAME_SC &game);
	bool &mIsGuide = currentBattle->isGuidePending;
	bool &mIsGuideFin = currentBattle->isGuideOver;
	bool &mIsGuideBattle = currentBattle->isGuide;
	int &mFightRule = currentBattle->rule;
	int &mGameSecondType = currentBattle->secondRule;
	bool &mPVEFight = currentBattle->isAgainstComputer;
	bool &mArenaFight = currentBattle->isInArena;
	int &mPVELevelID = currentBattle->level;
	int &mLastPVELevelID = currentBattle->lastLevel;
	bool &mBanMove = currentBattle->isMoveBanned;

protected:
	void OnCreated() override;
	void OnStart() override;
	void OnFrame() override;
	void OnDestroyed() override;
	void OnPause(bool isPaused) override;

private:
	void GoBack();

	// Connecting, from the router server to the game server.
	void StepRoad();
	void SendQueryRsList();
	void ChooseGameServer();
	void ConnectToGameServer();
	void OnConnectResult(bool isSuccess);
	void OnConnectFailed();
	void OnRecvPackage(const GSProto::SCMessage &message);
	void OnRsList(const GSProto::SCMessage &message);
	void OnMustUpdate(const GSProto::SCMessage &message);
	void OnError(const GSProto::SCMessage &message);
	void HandleExitGame(enClickType button);
	void TellDamage();

	// Zones.
	Routine OrvanePingAll();
	void OnHostTestCallback(const std::string &host, int port, int delay);
	void SetZoneID();
	bool IsZoneForUs(const LoginData &row) const;

	// Signing in.
	void SendRsReq();
	void SendAuth();
	void HandleSDKMsgEvent(const EventArgs_SDK_Msg &event);
	void HandleAssetsEvent();
	void OnAuth(const GSProto::SCMessage &message);
	void OnAuthAccepted(const GSProto::CMD_RS_AUTH_SC &answer);
	void OnAuthRefused(const GSProto::CMD_RS_AUTH_SC &answer);
	// Returns whether the server has signed in another account than the one whose board is open.
	static bool IsOverOtherGarden(const std::string &account);
	void KeepIdentity(const std::string &account, bool isNew);
	void GiveUpSignIn();
	void CreateProfile();
	void OnProfile(const GSProto::SCMessage &message);
	void OnProfileSet(const GSProto::SCMessage &message);
	void OnLoginSuccess();
	void OnProgress(const GSProto::SCMessage &message);
	void OnTutorialAnswer(const GSProto::SCMessage &message);
	void QueryAssets() { SendQueryAssetsRequest(); }

	// Keeping the connection.
	void PingTick();
	void PingTickProcess();
	void CheckPingResult();
	void OnPing(const GSProto::SCMessage &message);
	void OpenReLogin();
	void ConnectTick() { ReConnect(); }
	void SilenceTick() { ReConnect(); }
	void WaitForSignIn();
	void OnStepAnswered(int command);
	void StopConnectTick();
	void ReLoginTips();
	void StopReLoginTips();
	bool IsReLoginTipsOpen();
	void HandleReLoginCallBack(enClickType button);
	void PassTimeAway(double seconds);
	void OnKickOff(const GSProto::SCMessage &message);
	void TellKickOff();
	void HandleKickOff(enClickType button);

	enLoginState mLoginState = enLoginState_Begin;
	std::string mStrRouterServer;
	std::vector<std::string> mRsList; // the game servers that the router server has named
	std::string mFastRouterServer;    // the chosen game server, with or without its port
	std::string strConnectFailIP;     // the address of the last zone that was given up
	Handler<> OnFastestHostTested;
	Routine mHostTest;

	double mPingTime = 0;     // real time at which the last ping was sent
	int mPongTime = 0;        // the frame in which the server last answered a ping, or the pings began
	double mConnectTime = -1; // game time of the last attempt to connect again
	bool mIsBackKeyHeld = false;
	double mLastFrame = DateTime::Uptime(); // uptime at the last frame; nothing announces that the machine falls asleep
	bool mbPause = false;
	int mKickOffText = 0;

	inline static PerRun<std::string> m_CurStrUUID; // the account that signed in last in this run

	DESCRIBED(LoginManager, Component)
};
