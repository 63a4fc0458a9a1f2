#pragma once

#include "records/gs_login.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "server/Request.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The players as they know each other, and the neighbours: players whom the server makes up.

// Whoever knows an account's id is let in with it. So other players are only told its first letters, which its owner
// also sees in the settings.
std::string PublicId(std::string_view account);

// Teams of the battles. The neighbours have theirs; nobody can found one here.
struct Team {
	const char *id, *name;
	int flag; // of the table "TeamFlag"
	int rank, cups;
	int members, mostMembers;
};
std::vector<Team> Teams(); // the best one first

// Cuts long texts of a profile, as other players see many at once. All that the game lets anybody type stays whole.
GSProto::AccountProfile Readable(GSProto::AccountProfile profile);

struct Person {
	std::string id;      // the public one
	std::string account; // empty for neighbours: nobody can sign in as one
	GSProto::AccountProfile profile;
	GSProto::AccountSegment progress; // what others may know of it
	std::vector<RecordRef<GSProto::AchievementItem>> tasks;
	int awayFor = 0; // seconds; 0: is playing now
	int followers = 0;
	std::vector<std::string> follows; // public ids
	std::optional<Team> team;
};

// By the public id, or the player's own account. None when there is nobody of that name.
std::optional<Person> FindPerson(const Request &request, const std::string &id);
std::vector<Person> Everybody(const Request &request);

std::vector<std::string> FollowedBy(const Request &request, std::string_view account);
void Follow(Request &request, const std::string &id, bool isWanted);
