#include "server/People.h"

#include "config/Levels.h"
#include "engine/Text.h"

#include <algorithm>
#include <map>

namespace {
// Where the store keeps whom a player follows: public ids, joined by "#".
constexpr std::string_view Follows = "follows";
constexpr std::size_t LettersOfPublicId = 8;
constexpr int LongestName = 32, LongestSignature = 120;

constexpr Team teams[] = {
	{"team-bees", "Bumblebees", 1, 3, 420, 12, 20},
	{"team-owls", "Night Owls", 2, 2, 265, 7, 20},
	{"team-moles", "Mole Patrol", 3, 1, 90, 4, 10},
};

// The neighbours. Their signatures are numbers of texts: the client shows these in its player's language.
constexpr struct {
	const char *id, *name, *signature;
	int head, sex, age, level, likes, followers, tasks;
	int awayFor; // seconds
	int rank;
	const Team *team;
} neighbours[] = {
	{"mia", "Mia", "61650", 2, GSProto::enSex_Female, 27, 12, 48, 31, 9, 2 * 3600, 2, &teams[0]},
	{"oskar", "Oskar", "61651", 3, GSProto::enSex_Male, 41, 9, 17, 12, 6, 26 * 3600, 2, &teams[1]},
	{"lin", "Lin", "61652", 4, GSProto::enSex_Female, 33, 15, 63, 44, 12, 600, 3, &teams[0]},
	{"tom", "Tom", "61653", 1, GSProto::enSex_Male, 19, 5, 4, 3, 3, 5 * 86400, 1, nullptr},
};

template <class Record>
Record ReadRecord(const Request &request, std::string_view account)
{
	return Decode<Record>(request.store.Read(account, Record::Info().name).value_or(""));
}

Person Neighbour(const Request &request, const auto &known)
{
	Person person{.id = known.id, .awayFor = known.awayFor, .followers = known.followers};
	person.profile = {.strName = known.name,
		.iHeadId = known.head,
		.iAge = known.age,
		.iSex = known.sex,
		.strSignature = known.signature};
	person.progress.iSegment = known.rank;
	person.progress.iVoteCount = known.likes;
	person.progress.iPlayerLevel = known.level;
	if (known.team) {
		person.team = *known.team;
		person.progress.iTeamSegment = known.team->rank;
	}
	for (const auto &row : request.data.mainTasks.mSzDataList)
		if (int(person.tasks.size()) < known.tasks)
			person.tasks.emplace_back(GSProto::AchievementItem{
				.iAchievementID = row->mAchievementID, .iCurProgress = row->mMaxProgress, .bGetReward = true});
	return person;
}

GSProto::AccountSegment PublicProgress(const Request &request, std::string_view account)
{
	const auto all = ReadRecord<GSProto::AccountSegment>(request, account);
	GSProto::AccountSegment shown;
	shown.iSegment = all.iSegment;
	shown.iStar = all.iStar;
	shown.iCup = all.iCup;
	shown.iTeamSegment = all.iTeamSegment;
	shown.iTeamStar = all.iTeamStar;
	shown.iVoteCount = all.iVoteCount;
	shown.iPlayerLevel = LevelOf(request.data.levels.mSzDataList,
		ReadRecord<GSProto::AccountAssets>(request, account).iArenaMoney, &QVGame::ExpItem::mPlayerExp);
	shown.iLastLoginTime = all.iLastLoginTime;
	return shown;
}

Person Player(const Request &request, const std::string &account)
{
	Person person{.id = PublicId(account), .account = account};
	person.profile = Readable(ReadRecord<GSProto::AccountProfile>(request, account));
	person.progress = PublicProgress(request, account);
	person.tasks = ReadRecord<GSProto::CMD_PLAYERINFO_ACHIEVEMENT_SC>(request, account).szAchievementList;
	person.follows = FollowedBy(request, account);
	if (!request.isHere || !request.isHere(account))
		person.awayFor =
			int(std::max<std::int64_t>(1, request.now / 1000 - std::uint32_t(person.progress.iLastLoginTime)));
	return person;
}

// Counts the followers of everybody who has some, by public id.
std::map<std::string, int> CountFans(const Request &request)
{
	std::map<std::string, int> fans;
	for (const std::string &fan : request.store.AccountsWith(Follows))
		for (const std::string &followed : FollowedBy(request, fan))
			fans[followed]++;
	return fans;
}
}

std::string PublicId(std::string_view account)
{
	return std::string(account.substr(0, LettersOfPublicId));
}

GSProto::AccountProfile Readable(GSProto::AccountProfile profile)
{
	profile.strName = TextStart(profile.strName, LongestName);
	for (std::string *text :
		{&profile.strSignature, &profile.strPhoneNO, &profile.strAddress, &profile.strRealName, &profile.strFlag})
		*text = TextStart(*text, LongestSignature);
	return profile;
}

std::vector<Team> Teams()
{
	return {std::begin(teams), std::end(teams)};
}

std::vector<Person> Everybody(const Request &request)
{
	const std::map<std::string, int> fans = CountFans(request);
	std::vector<Person> people;
	for (const auto &known : neighbours)
		people.push_back(Neighbour(request, known));
	for (const std::string &account : request.store.AccountsWith(GSProto::AccountProfile::Info().name))
		people.push_back(Player(request, account));
	for (Person &person : people)
		if (auto count = fans.find(person.id); count != fans.end())
			person.followers += count->second;
	return people;
}

std::optional<Person> FindPerson(const Request &request, const std::string &id)
{
	std::optional<Person> person;
	for (const auto &known : neighbours)
		if (id == known.id)
			person = Neighbour(request, known);
	if (id == request.account || id == PublicId(request.account))
		person = Player(request, request.account);
	if (!person)
		for (const std::string &account : request.store.AccountsWith(GSProto::AccountProfile::Info().name))
			if (id == PublicId(account))
				person = Player(request, account);
	if (person)
		person->followers += CountFans(request)[person->id];
	return person;
}

std::vector<std::string> FollowedBy(const Request &request, std::string_view account)
{
	const std::string list = request.store.Read(account, Follows).value_or("");
	return list.empty() ? std::vector<std::string>() : Split(list, '#');
}

void Follow(Request &request, const std::string &id, bool isWanted)
{
	std::string list;
	for (const std::string &followed : FollowedBy(request, request.account))
		if (followed != id)
			list += (list.empty() ? "" : "#") + followed;
	if (isWanted)
		list += (list.empty() ? "" : "#") + id;
	request.store.Write(request.account, Follows, list);
}
