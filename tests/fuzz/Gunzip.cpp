#include "engine/FormatError.h"
#include "engine/Gzip.h"

#include <cstdint>
#include <cstdlib>

// Damaged archives are refused, never read past their end, and never grow beyond the limit.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *data, std::size_t size)
{
	constexpr std::size_t limit = 1 << 20;
	std::string_view bytes(reinterpret_cast<const char *>(data), size);
	if (Gunzip(Gzip(bytes)) != bytes)
		std::abort();
	try {
		if (Gunzip(bytes, limit).size() > limit)
			std::abort();
	} catch (const FormatError &) {
	}
	return 0;
}
