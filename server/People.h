#pragma once

#include "records/gs_login.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "server/Request.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Players as others see them, and the neighbours: players whom the server makes up.

// Returns the first letters of an account's id, which are all that other players are told of it; its owner also sees
// them in the settings. With the whole id, anybody could log in as him.
std::string PublicId(std::string_view account);

// A team of the battles. Only the neighbours are in teams; players cannot found one.
struct Team {
	const char *id, *name;
	int flag; // a row of the table "TeamFlag"
	int rank, cups;
	int members, mostMembers;
};
std::vector<Team> Teams(); // the best one first

// Shortens the long texts of a profile, as other players see many profiles at once. Whatever can be typed in the game
// is short enough to stay whole.
GSProto::AccountProfile Readable(GSProto::AccountProfile profile);

struct Person {
	std::string id;      // the public one
	std::string account; // empty for neighbours: nobody can sign in as one
	GSProto::AccountProfile profile;
	GSProto::AccountSegment progress; // the part that others may see
	std::vector<RecordRef<GSProto::AchievementItem>> tasks;
	int awayFor = 0; // seconds; 0: is playing now
	int followers = 0;
	std::vector<std::string> follows; // public ids
	std::optional<Team> team;
};

// Finds a person by his public id, or the player who asks also by his account's id. Returns nothing when there is
// nobody of that id.
std::optional<Person> FindPerson(const Request &request, const std::string &id);
std::vector<Person> Everybody(const Request &request);

std::vector<std::string> FollowedBy(const Request &request, std::string_view account);
void Follow(Request &request, const std::string &id, bool isWanted);
