#include "config/AwardList.h"
#include "engine/Log.h"

#include <cstdint>
#include <cstdlib>
#include <string>

// Reads any text as a list of awards. The awards must be the same when they are written and read again.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *data, std::size_t size)
{
	static const LogListener silence([](LogLevel, std::string_view) {});
	const std::vector<Award> awards = ReadAwardList({reinterpret_cast<const char *>(data), size});
	std::string text;
	for (const Award &award : awards)
		for (int number : {award.type, award.id, award.value})
			text += (text.empty() ? "" : "#") + std::to_string(number);
	if (ReadAwardList(text) != awards)
		std::abort();
	return 0;
}
