#pragma once

#include <string_view>
#include <vector>

// What must hold before a pack is on offer, as the table "Store" writes it: "1#5&2#301" asks for level 5 and for
// element 301. "|" joins alternatives instead. The two do not mix: beside a "|", what "&" joins never holds.
struct GiftCondition {
	enum Kind {
		Never, // no such kind, or no number after it
		Level,
		Element, // one that the player has found
		InstanceLevel,
	};
	struct Term {
		Kind kind = Never;
		int value = 0;

		bool operator==(const Term &) const = default;
	};

	std::vector<Term> terms; // at least one
	bool isAny = true;       // one that holds is enough

	bool operator==(const GiftCondition &) const = default;
};

GiftCondition ReadGiftCondition(std::string_view text);
