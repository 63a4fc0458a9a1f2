#include "engine/Text.h"
#include "records/gs_battle_room.h"
#include "records/gs_mail.h"
#include "records/gs_social.h"
#include "records/gs_team.h"
#include "server/People.h"

#include <algorithm>

// Answers to requests about other players: profiles, rankings, who follows whom, and what they say. Nobody can enter a
// room or a team of the older modes; a client that wants to is told so.

namespace {
constexpr std::size_t LongestRanking = 100;
constexpr int LongestLine = 200;

// Returns the id by which the player who asks may know a person: the whole one only for himself.
std::string IdFor(const Request &request, const Person &person)
{
	return person.account == request.account ? request.account : person.id;
}

void QueryPlayer(Request &request)
{
	const std::string &wanted = request.message.csPlayerInfo->strUUID;
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfo);
	GSProto::ActorBaseInfo &actor = answer.actorBaseInfo.Make();
	answer.accountSegmentInfo.Make();
	const std::optional<Person> person = FindPerson(request, wanted);
	if (!person) {
		answer.iResult = GSProto::enCommonResult_Fail;
		actor.strUUID = wanted;
		return;
	}
	actor.strUUID = IdFor(request, *person);
	actor.strActorName = person->profile.strName;
	actor.iHeadId = person->profile.iHeadId;
	actor.iSex = person->profile.iSex;
	actor.iAge = person->profile.iAge;
	actor.strSignature = person->profile.strSignature;
	actor.iAudienceLike = int(person->progress.iVoteCount);
	actor.iFollow = int(person->follows.size());
	actor.iFollower = person->followers;
	actor.iLastLoginSec = person->awayFor;
	answer.bIsFollow = std::ranges::count(FollowedBy(request, request.account), person->id) > 0;
	answer.accountSegmentInfo =
		person->account == request.account ? request.Load<GSProto::AccountSegment>() : person->progress;
	if (!person->team)
		return;
	auto &team = request.Push(GSProto::CMD_TEAM_QUEUE_UUID, &GSProto::SCMessage::scTeamQueueUUID);
	team.strReqUUID = actor.strUUID;
	team.strFightTeamUUID = person->team->id;
	team.strFightTeamName = person->team->name;
}

void ChangePlayer(Request &request)
{
	const auto &wanted = *request.message.csChgPlayerInfo;
	auto profile = request.Load<GSProto::AccountProfile>();
	profile.strSignature = wanted.strSignature;
	if (wanted.iHeadId > 0)
		profile.iHeadId = wanted.iHeadId;
	request.Save(Readable(profile));
	request.Answer(&GSProto::SCMessage::scChgPlayerInfo);
}

void FollowPlayer(Request &request)
{
	const auto &wanted = *request.message.csFollow;
	const std::optional<Person> person = FindPerson(request, wanted.strUUID);
	if (!person)
		throw Refusal(GSProto::en_ErrorCode_Actor_NotExist, "there is no player " + PublicId(wanted.strUUID));
	if (person->account == request.account)
		throw Refusal(GSProto::en_ErrorCode_FollowError, "nobody follows himself");
	Follow(request, person->id, wanted.bIsFollow);
	request.Answer(&GSProto::SCMessage::scFollowRes);
}

int ValueOf(const Person &person, int ranking)
{
	enum { Popularity, Rank, TeamRank };
	switch (ranking) {
	case Popularity:
		return person.followers;
	case Rank:
		return person.progress.iSegment;
	case TeamRank:
		return person.progress.iTeamSegment;
	}
	return 0;
}

void ListTeams(GSProto::CMD_RANK_SC &answer)
{
	for (const Team &team : Teams())
		answer.szRankList.emplace_back(GSProto::RankPlayerInfo{.iRankPos = int(answer.szRankList.size()) + 1,
			.iRankData = team.cups,
			.iTeamFlagID = team.flag,
			.sTeamName = team.name,
			.iNowMemberNum = team.members,
			.iMaxMemberNum = team.mostMembers,
			.sFightTeamUUID = team.id});
}

void ListRanking(Request &request)
{
	constexpr int ofTeams = 3;
	const auto &wanted = *request.message.csRankCommand;
	auto &answer = request.Answer(&GSProto::SCMessage::scRankCommand);
	answer.iRankType = wanted.iRankType;
	answer.iRankStatPeriod = wanted.iRankStatPeriod;
	answer.iHeroId = wanted.iHeroId;
	if (wanted.iRankType == ofTeams)
		return ListTeams(answer);
	if (wanted.iRankType > ofTeams || wanted.iRankType < 0)
		return;
	std::vector<Person> people = Everybody(request);
	std::ranges::stable_sort(
		people, std::greater(), [&](const Person &person) { return ValueOf(person, wanted.iRankType); });
	for (std::size_t i = 0; i < people.size(); i++) {
		const Person &person = people[i];
		if (person.account == request.account) {
			answer.iSelfRank = int(i) + 1;
			answer.iSelfRankValue = ValueOf(person, wanted.iRankType);
		}
		if (i < LongestRanking)
			answer.szRankList.emplace_back(GSProto::RankPlayerInfo{.strUUID = IdFor(request, person),
				.strName = person.profile.strName,
				.iRankPos = int(i) + 1,
				.iHeadID = person.profile.iHeadId,
				.iSex = person.profile.iSex,
				.iCupNum = person.progress.iCup,
				.iRankData = ValueOf(person, wanted.iRankType)});
	}
}

// Sends a line of chat to another player. He has to be connected, as the server does not keep it for later.
void Say(Request &request)
{
	const auto &wanted = *request.message.csChat;
	const auto own = Readable(request.Load<GSProto::AccountProfile>());
	GSProto::CMD_CHAT_SC line{.strContent = TextStart(wanted.strContent, LongestLine),
		.strSendUserUUID = request.account,
		.iSendHeadID = own.iHeadId,
		.iSendName = own.strName,
		.iSendTimestamp = std::int32_t(request.now / 1000)};
	const std::optional<Person> person = FindPerson(request, wanted.strRecvUUID);
	const bool isHeard = person && !person->account.empty() && person->awayFor == 0;
	auto &answer = request.Answer(&GSProto::SCMessage::scChat);
	answer = line;
	if (!isHeard) {
		answer.iResult = GSProto::enCommonResult_Fail;
		answer.iErrorcode = GSProto::CMD_CHAT_SC::enErrorReason_OUTLINE;
		return;
	}
	line.strSendUserUUID = PublicId(request.account);
	GSProto::SCMessage heard{.iCmd = GSProto::CMD_CHAT};
	heard.scChat = line;
	request.toOthers.emplace_back(person->account, heard);
}

void BanVoice(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scBanVoice);
	answer.iEntityHandle = request.message.csBanVoice->iEntityHandle;
	answer.bBan = request.message.csBanVoice->bBan;
}

template <int Code>
void RefuseWith(Request &)
{
	throw Refusal(GSProto::ErrorCode(Code), "the older modes are not played here");
}
}

const std::vector<AnswerRule> peopleAnswers = {
	{GSProto::CMD_QUERY_PLAYERINFO, QueryPlayer},
	{GSProto::CMD_CHG_PLAYERINFO, ChangePlayer},
	{GSProto::CMD_FOLLOW, FollowPlayer},
	{GSProto::CMD_RANK, ListRanking},
	{GSProto::CMD_CHAT, Say},
	{GSProto::CMD_BAN_VOICE, BanVoice},
	{GSProto::CMD_DAY_TASK_SHARE, nullptr},
	{GSProto::CMD_MISC_QUIT_QUEUE, nullptr}, // nobody waits here for others to play against
	{GSProto::CMD_ONEPKONE_QUITQUEUE, nullptr},
	{GSProto::CMD_JOIN_ROOM, RefuseWith<GSProto::en_ErrorCode_RoomNotExist>},
	{GSProto::CMD_ANSWER_FRIEND_INVIATE, RefuseWith<GSProto::en_ErrorCode_RoomNotExist>},
	{GSProto::CMD_TEAM_APPLY_PROCESS, RefuseWith<GSProto::en_ErrorCode_TeamOrGroup_NotExist>},
	{GSProto::CMD_TEAM_FIGHTTEAM_INVITE, RefuseWith<GSProto::en_ErrorCode_NotInRoom>},
};
