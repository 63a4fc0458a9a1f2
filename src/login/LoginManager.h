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

// How far the road from a zone's router server to the game server has been walked.
enum enLoginState {
	enLoginState_Begin,
	enLoginState_ConnectingRs, // to the router server
	enLoginState_ConnecedRs,   // the next frame asks it for game servers
	enLoginState_QueryingRs,
	enLoginState_QueryedRs, // the next frame picks one
	enLoginState_SelectingFastRs,
	enLoginState_GetedFastRs, // the next frame connects to it
	enLoginState_ConnetingFastRs,
	enLoginState_ConnetedFastRs, // on the game server, signing in or signed in
	enLoginState_SendingFastJoin,
	enLoginState_Game, // in a battle
	enLoginState_Result,
};

// Brings the player to the game server and keeps the connection. It picks the zone that answers fastest, connects,
// signs in, fetches the profile and enters the board: this is the road, which it walks again when the server is gone.
// It is made by the logo scene and lives for the rest of the run. All messages of the server are handed out in its
// OnFrame.
//
// Some of its members are only old names for things that have headers of their own: who signs in (GardenKeys.h), the
// start-up document, the ways onto the maps, the battle of the older game.
class LoginManager : public QVMonoSignleton<LoginManager> {
public:
	// Two start-up documents, whose names differ only in the order of two letters. The first is the last one that came,
	// even if it keeps the player out; the second is the last one that lets this build play.
	const std::optional<LoginJosnData> &mLoginJsonData = *startDocument::latest;
	const std::optional<LoginJosnData> &mLoginJosnData = *startDocument::accepted;
	VersionData mVersionData{"0.0.0.0"};
	bool mExperienceService = false; // this build is newer than the live one, and has zones of its own

	// Zones. The chosen one is kept as the note "ZoneId"; at every start it is the fastest.
	void InitZone();
	// Measures all zones at once, which takes a second at most, then calls back; without any zone it never calls back.
	void TestHosts(Handler<> onFastestTested = {});
	// Measures one zone, however long it takes. It becomes the chosen one if there is none yet.
	Routine OrvanePing(NetZone zone);
	const NetZone *GetNetZone(int id) const;
	// After a sign-in that did not get through: chooses the next zone of the list.
	void ConnectedFailReSetZoneID();
	int GetRSPort(const NetZone *zone) const;
	std::vector<NetZone> mZones; // after a measurement the fastest comes first

	// Walks the road, from the chosen zone's router server on.
	void Connect();
	void SetLoginState(enLoginState state) { mLoginState = state; }
	// The game server that the road leads to, with or without its port.
	void OnSelectFastAddress(const std::string &address);
	// The road ends where it is; the logo scene begins it anew. The connection stays, as something may still be on its
	// way to the server.
	void LeaveRoad();
	// Back to the logo scene.
	void ReturnToLogo();
	// Only ends the connection.
	static void Logout();

	std::string &mSSOType = gardenKeys::signedIn->type;
	std::string &mSSOUserID = gardenKeys::signedIn->user;
	std::string &mSSOToken = gardenKeys::signedIn->token;
	GSProto::GameAccount GetGameAccount() const;

	// The server has let the player in, but there is something that he has to decide first. Meanwhile nothing is told
	// and nothing begins anew.
	void WaitForPlayer();
	void GoOn(const GSProto::CMD_RS_AUTH_SC &answer);

	// Signs of life go to the server from the sign-in on, every few seconds; the first after `startTime`.
	void StartPingTick(float startTime);
	void StopPingTick();
	// Closes the connection and walks the road again.
	void ReConnect();

	void ConfirmExitGame();

	// For the screens. Addresses that the document does not have are empty.
	std::string GetHomeSiteUrl() const { return startDocument::HomeSiteUrl(); }
	std::string GetUrl(const std::string &strUrl) const { return GetHomeSiteUrl() + strUrl; } // a page of that site
	std::string GetFeedbackUrl() const { return startDocument::FeedbackUrl(); }
	std::string GetShareUrl() const { return startDocument::ShareUrl(); }
	// Fetches the news; EVENT_NEWS_RED tells whether they have changed.
	Routine SetAnnouncement();
	std::string mNewsJosn;
	// The same for what happens live; then the server is asked for new mail.
	Routine SetLive();
	std::string mLiveInfoJosn;
	// Asks whether an account elsewhere belongs to a player already; EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT brings the
	// answer. A server that checks sign-ins only tells those who have the token.
	static void SendQueryBindAccountRequest(
		int accountType, const std::string &strAccountID, const std::string &strChannel, const std::string &token = "");
	static void SendDelAccountRequest();
	static void SendCDKeyCovertReward(const std::string &strCDKey); // a code from a card, for its reward
	static void CopyTextToClipBoard(const std::string &text);
	static bool isContainElement() { return newElements::Has(); }
	static bool isContainElement(bool isMain) { return newElements::Has(isMain); }
	static void RemoveNewElement(int iElementID) { newElements::Remove(iElementID); }
	// Asks for all that the player has, after some seconds.
	void SendQueryAssetsRequest(float fDelay);
	static void SendQueryAssetsRequest();

	void LoadDiyMapScene(int mode, int activityId) { mapScenes::LoadDiyMapScene(mode, activityId); }
	void LoadMainScene() { mapScenes::LoadMainScene(); }
	void LoadInstanceScene() { mapScenes::LoadInstanceScene(); }

	// Notices of the server, for a banner that no screen has so far. The first one counts until it is taken away; empty
	// when there is none.
	std::vector<std::string> mBannerList;
	std::string GetBannerContent() const { return mBannerList.empty() ? "" : mBannerList.front(); }
	void RemoveBannerContent();

	bool &mFromLogo = *comesFromLogo;
	int mMainTap = 0;
	bool &mfreeRefrshTask = *isTaskTradeFree;

	// Of the battle modes.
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

	// The road.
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
	// The server answers with another account while the first one's board is open.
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
	std::vector<std::string> mRsList; // game servers that the router server names
	std::string mFastRouterServer;    // the one that was picked, with or without its port
	std::string strConnectFailIP;     // the last zone that was given up
	Handler<> OnFastestHostTested;
	Routine mHostTest;

	double mPingTime = 0;     // real time
	int mPongTime = 0;        // the frame of the last sign of life from the server
	double mConnectTime = -1; // game time of the last attempt to connect again
	bool mIsBackKeyHeld = false;
	double mLastFrame = DateTime::Uptime(); // a machine that falls asleep does not announce it
	bool mbPause = false;
	int mKickOffText = 0;

	inline static PerRun<std::string> m_CurStrUUID; // who signed in last in this run

	DESCRIBED(LoginManager, Component)
};
