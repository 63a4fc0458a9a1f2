#pragma once

#include "model/Entity.h"
#include "model/PlayInfoData.h"

#include <deque>
#include <string>
#include <vector>

struct Deal;
struct ServerAnswer;
namespace GSProto {
struct AccountSegment;
struct ActorBaseInfo;
struct CMD_NOTIFY_FRIEND_INVIATE_SC;
struct CMD_QUERY_FOLLOW_SC;
struct CMD_RANK_SC;
struct stAchieveCreate;
}

// Asks the server about players: their profiles, their achievements, their gifts for coming back. The answers are
// raised as events, whose arguments PlayerEvents.h describes.
class PlayerSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	// Profiles. With an empty id, nothing is sent.
	static void SendQueryPlayerInfoRequest(const std::string &strUUID);
	static void SendChangePlayerInfoRequest(
		int iHeadID, const std::string &strName, int iAge, int iSex, const std::string &strSignContext);

	// Achievements. The tasks of the board are achievements, too.
	static void SendQueryAchievementRequest(const std::string &strPlayerUUID, int enType = 0);
	// The next two begin a deal; `rest` holds the deal's other fields, see Ledger.h.
	static void SendCreatAchievementRequest(const std::vector<RecordRef<GSProto::stAchieveCreate>> &data, Deal rest);
	static void SendAchievementRewardRequest(int iAchievementID, Deal rest, bool isToken = false);
	static void SendAchievementRedRequest(int type);
	static void SendAchievementLoginRequest();

	// The tasks of the day. Before the login, the first two send nothing.
	static void SendTaskRequest();
	static void SendTaskRedRequest();
	enum enBuyTask { Change, Next };
	static void SendBuyDayTaskRequest(int type, int iTaskID, Deal rest); // begins a deal, too

	// The gifts for coming back on seven days.
	static void SendQuerySevenDayawardRequest();
	static void SendReceiveSevenDayawardRequest(int IGetAwardDay, Deal rest); // begins a deal, too

	// Asks for everything that shows a red dot: followers, mails, the gift of the day.
	static void SendRedNoticeRequest();

	// For the battle modes.
	static void SendSaveInvitation(const std::string &strCode);
	static void SendFollowRequest(const std::string &strUUID, bool bFocus);
	static void SendRankRequest(int enType, int iHeroID, int rankStatPeriodType);
	static void SendRankRewardRequest(int enType);
	static void SendGetRankRewardRequest(int enType);
	static void SendQueryRankNumbericalRequest();
	static void SendBattleColumnRequest();
	static void SendInvitationRequest(int iRoomID, const std::string &strUUID);
	static void SendAnswerInvitationRequest(
		int iRoomID, const std::string &strUUID, const std::string &strRoomOwnerUUID);
	// A chat message to one player, one to those in a room, and an invitation to the whole team (iLocDesID: its text).
	static void SendChatRequest(const std::string &strUUID, const std::string &strContent);
	static void SendRoomChatSendRequest(
		int channelType, const std::string &strSend, const std::string &strUserUUID, int iRoomID);
	static void SendFihgtTeamInviteRequest(int channelType, int iLocDesID);
	static void SendActiveArchiveRequest(int iArchiveID, int iArchiveType, const std::vector<int> &lstTankUUID);
	static void SendQueryArenaList();
	static void SendQueryArenaRecordList(bool isQueryRed);

	// The last list of followers, in pages of iNum players: return the number of pages, the players on one page, and
	// what one of them does (PlayInfoData::mState), or 0 when that is unknown.
	int GetMaxPage(int iNum) const;
	std::vector<RecordRef<PlayInfoData>> GetFansListByCurrentPage(int iCurrentPage, int iNum) const;
	int GetOtherPlayerState(const std::string &strUUID) const;
	// Returns the player's score for one of the rankings (GSProto::RankType).
	static int GetActivityRankScore(int enRankType, int iHeroID = 0);

	RecordRef<GSProto::CMD_QUERY_FOLLOW_SC> mQueryFollowData; // the last list of followers
	RecordRef<GSProto::CMD_RANK_SC> mRankListData;            // the last ranking
	bool bBattleHistoryRedPoint = false;

private:
	static const ServerAnswer answers[];

	// Ids of the players about whom the server was asked. Its answers do not name them, but come in the order of the
	// requests.
	using Asked = std::deque<std::string>;
	static void Note(Asked PlayerSystem::*list, const std::string &strUUID);
	static std::string TakeFirst(Asked &list);
	void HandleSignInEvent();

	void OnPlayerSystemRecvPackage(const GSProto::SCMessage &message);
	void OnPlayerInfo(const GSProto::SCMessage &message);
	void OnFollowList(const GSProto::SCMessage &message);
	void OnRankList(const GSProto::SCMessage &message);
	void OnRankKinds(const GSProto::SCMessage &message);
	void OnAchievements(const GSProto::SCMessage &message);
	void OnAchievementsUpdated(const GSProto::SCMessage &message);
	void OnAchievementsCreated(const GSProto::SCMessage &message);
	void OnAchievementsFinished(const GSProto::SCMessage &message);
	void OnDayTaskBought(const GSProto::SCMessage &message);
	void OnArchiveOpened(const GSProto::SCMessage &message);
	void OnArenaList(const GSProto::SCMessage &message);
	void OnBattleHistory(const GSProto::SCMessage &message);

	Asked mAskedProfiles, mAskedAchievements;
};
