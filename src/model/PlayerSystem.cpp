#include "model/PlayerSystem.h"

#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "garden/BoardCounters.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/ServerAnswers.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_championship.h"
#include "records/gs_economy.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "records/gs_social.h"

#include <algorithm>
#include <utility>

using namespace GSProto;

namespace {
// Copies into a profile what the server sends about every player.
void TakePerson(PlayInfoData &profile, const ActorBaseInfo &person, const AccountSegment &progress)
{
	profile.mPortraitID = person.iHeadId;
	profile.mAge = person.iAge;
	if (person.iSex == 0 || person.iSex == 1)
		profile.mSex = person.iSex == 0;
	profile.mName = person.strActorName;
	profile.mSignature = person.strSignature;
	profile.mFocusNum = person.iFollow;
	profile.mFanNum = person.iFollower;
	profile.mGoodNum = person.iAudienceLike;
	profile.mUUID = person.strUUID;

	profile.mSegmentID = progress.iSegment;
	profile.mSegmentStars = progress.iStar;
	profile.mTeamSegmentID = progress.iTeamSegment;
	profile.mTeamSegmentStars = progress.iTeamStar;
	profile.mCapNum = progress.iCup;
	profile.mSeasonPoints = progress.iValiantPoint;
	profile.mTeamGoodNum = int(progress.iVoteCount);
	profile.mKillNum = progress.iKillCount;
	profile.mDeadNum = progress.iDeathCount;
	profile.mSurvival = progress.iDeathCount ? float(progress.iKillCount) / progress.iDeathCount : 0;
	profile.m_unlockBlockLV = progress.iUnlockblockValue;
}

RecordRef<PlayInfoData> GsDataToActorPlayInfoData(const ActorBaseInfo &person, const AccountSegment &progress)
{
	RecordRef<PlayInfoData> profile = OwnProfile();
	TakePerson(*profile, person, progress);
	profile->bindAccountIDList = person.lstBindAccount;
	profile->mCurSeason = progress.iCurSeason;
	profile->mSeasonFinishLeftTime = progress.iCurSeasonLeftSec;
	profile->mInvitationCode = progress.strInvitationCode;
	profile->mInvitationList = progress.lstInvitationList;
	if (progress.RankRecord)
		profile->mRankRecord = progress.RankRecord;
	OwnPlayer::Get()->SetPlayInfoData(profile);
	return profile;
}

RecordRef<PlayInfoData> GsDataToPlayInfoData(const CMD_QUERY_PLAYERINFO_SC &answer)
{
	PlayInfoData profile;
	TakePerson(profile, *answer.actorBaseInfo, *answer.accountSegmentInfo);
	profile.mIsFocus = answer.bIsFollow;
	profile.mLastOnLineDsc = answer.actorBaseInfo->iLastLoginSec;
	profile.mFightTeamUUID = answer.accountSegmentInfo->strTeamUUID;
	profile.mFightTeam = answer.accountSegmentInfo->strTeamName;
	profile.mPlayerLevel = answer.accountSegmentInfo->iPlayerLevel;
	return profile;
}

void OnLoginDays(const SCMessage &message)
{
	const auto &days = message.scQuerySevenDayAward;
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!days || !profile)
		return;
	const bool isNewDay = std::exchange(profile->mLoginDays, days->iHaveLoginDays) != days->iHaveLoginDays;
	if (isNewDay)
		OwnPlayer::Get()->SetPlayInfoData(profile); // prices in days have changed, see config/PriceInDays.h
	Tell(EVENT_SEVENDAY_QUERY_REWARD, EventArgs_SevenDayQuery{days, isNewDay});
}
}

const ServerAnswer PlayerSystem::answers[] = {
	{CMD_QUERY_PLAYERINFO, ToSystem<&PlayerSystem::OnPlayerInfo>, true},
	{CMD_QUERY_FOLLOW, ToSystem<&PlayerSystem::OnFollowList>, true},
	{CMD_FOLLOW, TellOf<EVENT_GLOBAL_CMD_FOCUSREFRESH>, true},
	{CMD_CHG_PLAYERINFO, nullptr, true},
	{CMD_RANK, ToSystem<&PlayerSystem::OnRankList>, true},
	{CMD_PLAYERINFO_ACHIEVEMENT, ToSystem<&PlayerSystem::OnAchievements>, true},
	{CMD_PLAYERINFO_ACHIEVEMENT_UPDATE, ToSystem<&PlayerSystem::OnAchievementsUpdated>, true},
	{CMD_PLAYERINFO_ACHIEVEMENT_CREATE, ToSystem<&PlayerSystem::OnAchievementsCreated>},
	{CMD_PLAYERINFO_ACHIEVEMENT_FINISH, ToSystem<&PlayerSystem::OnAchievementsFinished>},
	{CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE,
		PassOn<EVENT_PLAYERINFO_ACHIEVEMENT_RECEIVE, &SCMessage::scPlayerInfoAchievementReceive>},
	{CMD_PLAYERINFO_ACHIEVEMENT_RED, PassOn<EVENT_PLAYERINFO_ACHIEVEMENTRED, &SCMessage::scPlayerInfoAchievementRed>},
	{CMD_QUERY_SEVEN_DAYAWARD, OnLoginDays},
	{CMD_SEVEN_DAYAWARD_GETAWARD, PassOn<EVENT_SEVENDAY_GET_REWARD, &SCMessage::scSevenDayAwardGet>},
	{CMD_DAY_TASK_BUY, ToSystem<&PlayerSystem::OnDayTaskBought>},
	{CMD_QUERY_GAMERULE, PassOn<EVENT_UI_BATTLE_REFRESH, &SCMessage::scQueryGameRule>},
	{CMD_SAVE_INVITATIONCODE, PassOn<EVENT_INPUT_INVITATIONCODE_REWAED, &SCMessage::scInvitationCode>, true},
	{CMD_QUERY_RANKNUMBERICAL, ToSystem<&PlayerSystem::OnRankKinds>, true},
	{CMD_QUERY_RANKNUMBERICAL_REWARD, PassOn<EVENT_RANKNUMBERICAL_REWARD, &SCMessage::scQueryRanknumbericalReward>},
	{CMD_RECEIVE_RANKNUMBERICAL_REWARD,
		PassOn<EVENT_RECEIVE_RANKNUMBERICAL_REWARD, &SCMessage::scReceiveRanknumbericalReward>},
	{CMD_ACTIVE_ARCHIVE, ToSystem<&PlayerSystem::OnArchiveOpened>},
	{CMD_QUERY_ARENA_LIST, ToSystem<&PlayerSystem::OnArenaList>},
	{CMD_QUERY_BATTLE_HISTORY, ToSystem<&PlayerSystem::OnBattleHistory>},
};

bool PlayerSystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&PlayerSystem::OnPlayerSystemRecvPackage>(this));
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_ON_RS_AUTH_OK, Bind<&PlayerSystem::HandleSignInEvent>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void PlayerSystem::OnPlayerSystemRecvPackage(const SCMessage &message)
{
	ServerAnswer::Hear(answers, message);
}

void PlayerSystem::Note(Asked PlayerSystem::*list, const std::string &strUUID)
{
	if (const Ref<PlayerSystem> self = OwnSystem<PlayerSystem>())
		((*self).*list).push_back(strUUID);
}

std::string PlayerSystem::TakeFirst(Asked &list)
{
	if (list.empty())
		return "";
	std::string first = std::move(list.front());
	list.pop_front();
	return first;
}

// Forgets the requests on the lost connection, which will not be answered any more.
void PlayerSystem::HandleSignInEvent()
{
	mAskedProfiles.clear();
	mAskedAchievements.clear();
}

void PlayerSystem::OnPlayerInfo(const SCMessage &message)
{
	const std::string asked = TakeFirst(mAskedProfiles);
	const CMD_QUERY_PLAYERINFO_SC &answer = *message.scPlayerInfo;
	if (!answer.actorBaseInfo || !answer.accountSegmentInfo) // there is no such player
		return Tell(EVENT_GLOBAL_CMD_PLAYERINFOREFRESH,
			EventArgs_PlayerInfoRefreshInfo{message.scPlayerInfo, {}, enCommonResult_Fail, asked});
	const bool isOwn = answer.actorBaseInfo->strUUID == Preferences::GetText(LocalConstKey::UserUUID);
	Tell(EVENT_GLOBAL_CMD_PLAYERINFOREFRESH,
		EventArgs_PlayerInfoRefreshInfo{message.scPlayerInfo,
			isOwn ? GsDataToActorPlayInfoData(*answer.actorBaseInfo, *answer.accountSegmentInfo)
				  : GsDataToPlayInfoData(answer),
			answer.iResult, asked});
}

void PlayerSystem::OnFollowList(const SCMessage &message)
{
	mQueryFollowData = message.scFollowInfo;
	Tell(EVENT_GLOBAL_CMD_FANSREFRESH, EventArgs_Social{mQueryFollowData});
}

void PlayerSystem::OnRankList(const SCMessage &message)
{
	mRankListData = message.scRankCommand;
	Tell(EVENT_GLOBAL_CMD_RANKUPDATE);
}

void PlayerSystem::OnRankKinds(const SCMessage &message)
{
	const auto &kinds = message.scQueryRankNumberical->lstRankType;
	if (kinds.empty())
		return;
	SendRankRequest(kinds[0]->iRankType, 0, 0);
	Tell(EVENT_QUERY_RANKNUMBERICAL, EventArgs_Query_RankNumberIcal_Rewaed{message.scQueryRankNumberical});
}

void PlayerSystem::OnAchievements(const SCMessage &message)
{
	const std::string asked = TakeFirst(mAskedAchievements);
	if (!message.scPlayerInfoAchievement)
		return;
	const bool isOwn =
		asked.empty() || asked == OwnProfile()->mUUID || asked == Preferences::GetText(LocalConstKey::UserUUID);
	Tell(EVENT_PLAYERINFO_REFRESHACHIEVEMENT,
		EventArgs_PlayerAchievemnetQueue{false, message.scPlayerInfoAchievement, asked, isOwn});
}

void PlayerSystem::OnAchievementsUpdated(const SCMessage &message)
{
	if (message.scPlayerInfoAchievement)
		Tell(EVENT_PLAYERINFO_REFRESHACHIEVEMENT,
			EventArgs_PlayerAchievemnetQueue{true, message.scPlayerInfoAchievement});
}

void PlayerSystem::OnAchievementsCreated(const SCMessage &message)
{
	const auto &answer = *message.scPlayerinfoAchievementCreate;
	if (answer.iResult != 0)
		return;
	Tell(EVENT_FENRO_ACHIEVEMENT_CREATE, answer.stCreate);
}

void PlayerSystem::OnAchievementsFinished(const SCMessage &message)
{
	if (!message.scPlayerinfoAchievementFinish)
		return;
	BoardCounters::GetInstance().Add(eP_MissionCompletedCount, 1);
	Tell(EVENT_FENRO_ACHIEVEMENT_FINISH, message.scPlayerinfoAchievementFinish->stFinish);
}

void PlayerSystem::OnDayTaskBought(const SCMessage &message)
{
	if (message.scDayTaskBuy->iResult == 0)
		Tell(EVENT_DAYTASK_REQ, EventArgs_DayTaskReq());
}

void PlayerSystem::OnArchiveOpened(const SCMessage &message)
{
	if (message.scActiveArchive->iResult == 0)
		Tell(EVENT_TUVO_ACTIVE_ARCHIVE, message.scActiveArchive->szAchievementList);
}

void PlayerSystem::OnArenaList(const SCMessage &message)
{
	if (message.scQueryArenaList->iResult == 0)
		Tell(EVENT_TUVO_QUERY_ARENA_LIST, message.scQueryArenaList->lstArenaPlayer);
}

void PlayerSystem::OnBattleHistory(const SCMessage &message)
{
	if (message.scQueryBattleHistory->iResult != 0)
		return;
	bBattleHistoryRedPoint = message.scQueryBattleHistory->iQueryRedState == 1;
	Tell(EVENT_TUVO_QUERY_ARENA_RECORD_LIST, message.scQueryBattleHistory);
}
