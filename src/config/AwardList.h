#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace GSProto {
struct AwardUnit;
}

// One thing that something costs or gives: its kind (GSProto::enAwardType), its id, and how many of it.
struct Award {
	int type = 0;
	int id = 0;
	int value = 0;

	bool operator==(const Award &) const = default;
};

GSProto::AwardUnit Diamonds(int count);
bool IsDiamonds(const Award &award);

// Reads a list of awards, as the tables and the server write it into one text: three numbers for each award, all joined
// by "#". "1#1#500#2#1028#30" is 500 gold and 30 of item 1028. An award with a part that is no number is skipped, and
// logged; one or two parts left over at the end are ignored.
std::vector<Award> ReadAwardList(std::string_view text);
// Reads such a list as records of the server, and adds up the amounts of equal things.
std::vector<GSProto::AwardUnit> ReadAwardUnits(std::string_view text);
// Returns whether something with this price is free.
bool CostsNothing(std::string_view price);
// Writes a list of awards as ReadAwardList reads it. Awards with the amount 0 are left out.
std::string WriteAwardList(const std::vector<Award> &awards);
