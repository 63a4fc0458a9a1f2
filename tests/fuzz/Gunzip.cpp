#include "engine/FormatError.h"
#include "engine/Gzip.h"

#include <cstdint>
#include <cstdlib>

namespace {
// Damaged archives are refused, never read past their end, and never grow beyond the limit.
void Unpack(std::string_view packed)
{
	constexpr std::size_t limit = 1 << 20;
	try {
		if (Gunzip(packed, limit).size() > limit)
			std::abort();
	} catch (const FormatError &) {
	}
}
}

// Unpacks any bytes, the same bytes after the head of an archive, and a whole archive in which one byte is wrong.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *data, std::size_t size)
{
	constexpr std::size_t head = 10;
	const std::string_view bytes(reinterpret_cast<const char *>(data), size);
	std::string packed = Gzip(bytes);
	if (Gunzip(packed) != bytes)
		std::abort();
	Unpack(bytes);
	Unpack(packed.substr(0, head).append(bytes));
	if (size > 1) {
		packed[data[0] % packed.size()] ^= char(data[1]);
		Unpack(packed);
	}
	return 0;
}
