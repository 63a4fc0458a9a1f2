#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace GSProto {
struct AwardUnit;
}

// One thing that something costs or gives: its kind (GSProto::enAwardType), which one, and how many.
struct Award {
	int type = 0;
	int id = 0;
	int value = 0;

	bool operator==(const Award &) const = default;
};

GSProto::AwardUnit Diamonds(int count);
bool IsDiamonds(const Award &award);

// The lists of such things that the tables and the server write into one text: three numbers each, all joined by "#".
// "1#1#500#2#1028#30" is 500 gold and 30 of item 1028. If one of the three is no number, all three are skipped, and the
// log says so; one or two parts left over at the end do not count.
std::vector<Award> ReadAwardList(std::string_view text);
// The same as records of the server, with the amounts of equal things added up.
std::vector<GSProto::AwardUnit> ReadAwardUnits(std::string_view text);
// Whether a price asks for nothing.
bool CostsNothing(std::string_view price);
// Writes such a text. Awards with the amount 0 are left out.
std::string WriteAwardList(const std::vector<Award> &awards);
