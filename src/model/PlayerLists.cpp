// The part of PlayerSystem for the lists of followers and rankings.

#include "engine/Log.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "model/TankSystem.h"
#include "records/gs_social.h"

#include <algorithm>

namespace {
PlayInfoData ProfileOf(const GSProto::RelationUnit &player)
{
	PlayInfoData profile;
	profile.mUUID = player.strUUID;
	profile.mName = player.strName;
	profile.mPortraitID = player.iHeadId;
	profile.mSex = player.iSex != 1;
	profile.mKillNum = player.iKill;
	profile.mDeadNum = player.iDeath;
	profile.mState = player.iState;
	profile.mFanNum = player.iFollowCount;
	profile.mModel = player.iRule;
	if (const auto &progress = player.accountSegmentInfo) {
		profile.mSegmentID = progress->iSegment;
		profile.mSegmentStars = progress->iStar;
		profile.mTeamSegmentID = progress->iTeamSegment;
		profile.mTeamSegmentStars = progress->iTeamStar;
		profile.mCapNum = progress->iCup;
		profile.mSeasonPoints = progress->iValiantPoint;
	}
	return profile;
}
}

int PlayerSystem::GetMaxPage(int iNum) const
{
	if (iNum < 1)
		return 1;
	const int count = mQueryFollowData ? mQueryFollowData->szList.size() : 0;
	return (count + iNum - 1) / iNum;
}

std::vector<RecordRef<PlayInfoData>> PlayerSystem::GetFansListByCurrentPage(int iCurrentPage, int iNum) const
{
	std::vector<RecordRef<PlayInfoData>> page;
	if (!mQueryFollowData || iNum < 1)
		return page;
	const auto &players = mQueryFollowData->szList;
	const std::int64_t first = (std::int64_t(iCurrentPage) - mQueryFollowData->iCurBeginPage) * iNum;
	for (std::int64_t i = std::max<std::int64_t>(first, 0); i < first + iNum && i < std::int64_t(players.size()); i++)
		page.emplace_back(ProfileOf(*players[i]));
	return page;
}

int PlayerSystem::GetOtherPlayerState(const std::string &strUUID) const
{
	if (mQueryFollowData)
		for (const auto &player : mQueryFollowData->szList)
			if (player->strUUID == strUUID)
				return player->iState;
	return 0;
}

int PlayerSystem::GetActivityRankScore(int enRankType, int iHeroID)
{
	using Record = GSProto::NumbericalRankRecord;
	static constexpr std::pair<int, std::int32_t Record::*> scores[] = {
		{GSProto::enGrabItemCount, &Record::iGrabItemCount},
		{GSProto::enDestroyBuildingCountInDefense, &Record::iDestroyBuildingCountInDefense},
		{GSProto::enGetDiamondCountInDefense, &Record::iGetDiamondCountInDefense},
		{GSProto::enGetDiamondCountInSurvive, &Record::iGetDiamondCountInSurvive},
		{GSProto::enGoalCount, &Record::iGoalCount},
		{GSProto::enKillBossCount, &Record::iKillBossCount},
		{GSProto::enLiveBossTime, &Record::iLiveBossTime},
		{GSProto::enKillPlayerCountInStarFight, &Record::iKillPlayerCountInStarFight},
	};
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return 0;
	if (enRankType == GSProto::enOpenChestCount)
		return profile->mOpenChestCount;
	if (enRankType == GSProto::enHeroKillCount) {
		const RecordRef<TankItemInfo> hero = TankSystem::GetTankItemInfoByUUID(iHeroID);
		return hero ? hero->iKillPlayerCount : 0;
	}
	for (auto [type, score] : scores)
		if (type == enRankType)
			return (*profile->mRankRecord).*score;
	LogInfo("No Data RankType!!!!");
	return 0;
}
