#include "config/GiftCondition.h"

#include <cstdint>
#include <cstdlib>
#include <string>

// Reads any text as a condition. The condition must be the same when it is written and read again.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *data, std::size_t size)
{
	const GiftCondition condition = ReadGiftCondition({reinterpret_cast<const char *>(data), size});
	std::string text;
	for (const GiftCondition::Term &term : condition.terms) {
		if (&term != &condition.terms.front())
			text += condition.isAny ? '|' : '&';
		text += std::to_string(term.kind) + "#" + std::to_string(term.value);
	}
	if (ReadGiftCondition(text) != condition)
		std::abort();
	return 0;
}
