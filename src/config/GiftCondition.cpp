#include "config/GiftCondition.h"

#include "engine/Text.h"

namespace {
GiftCondition::Term ReadTerm(const std::string &text)
{
	const std::vector<std::string> parts = Split(text, '#');
	const int kind = TryReadInt(parts[0]).value_or(GiftCondition::Never);
	const std::optional<int> value = parts.size() > 1 ? TryReadInt(parts[1]) : std::nullopt;
	if (!value || kind < GiftCondition::Level || kind > GiftCondition::InstanceLevel)
		return {};
	return {GiftCondition::Kind(kind), *value};
}
}

GiftCondition ReadGiftCondition(std::string_view text)
{
	GiftCondition condition;
	condition.isAny = text.find('|') != std::string_view::npos || text.find('&') == std::string_view::npos;
	for (const std::string &term : Split(text, condition.isAny ? '|' : '&'))
		condition.terms.push_back(ReadTerm(term));
	return condition;
}
