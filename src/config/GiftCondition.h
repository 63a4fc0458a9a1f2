#pragma once

#include <string_view>
#include <vector>

// The condition under which a pack is on offer. The table "Store" writes it as "1#5&2#301": level 5 and element 301.
// "|" instead of "&" joins alternatives. They cannot be mixed: beside a "|", terms joined by "&" never hold.
struct GiftCondition {
	enum Kind {
		Never, // the kind is unknown, or no number follows it
		Level,
		Element, // an element that the player has found
		InstanceLevel,
	};
	struct Term {
		Kind kind = Never;
		int value = 0;

		bool operator==(const Term &) const = default;
	};

	std::vector<Term> terms; // at least one
	bool isAny = true;       // whether one term that holds is enough

	bool operator==(const GiftCondition &) const = default;
};

GiftCondition ReadGiftCondition(std::string_view text);
