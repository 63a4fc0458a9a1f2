#include "engine/FormatError.h"
#include "records/gs_message.h"

#include <cstdlib>

// Any bytes, read as a message. What can be read is written and read again without a change.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *data, std::size_t size)
{
	std::string_view bytes(reinterpret_cast<const char *>(data), size);
	try {
		std::string written = Encode(Decode<GSProto::SCMessage>(bytes));
		if (Encode(Decode<GSProto::SCMessage>(written)) != written)
			std::abort();
	} catch (const FormatError &) {
	}
	return 0;
}
