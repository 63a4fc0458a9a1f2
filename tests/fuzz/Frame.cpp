#include "engine/FormatError.h"
#include "engine/Log.h"
#include "net/BattleMessages.h"
#include "net/FrameReader.h"

#include <cstdlib>

// Reads any bytes in two portions as network frames. Each frame that comes out must be part of the bytes. Its body is
// also read as a battle message, which may claim anything.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *data, std::size_t size)
{
	static const LogListener silence([](LogLevel, std::string_view) {});
	if (size == 0)
		return 0;
	std::string_view bytes(reinterpret_cast<const char *>(data) + 1, size - 1);
	std::size_t split = bytes.size() * data[0] / 255;
	FrameReader reader;
	std::size_t taken = 0;
	for (std::string_view part : {bytes.substr(0, split), bytes.substr(split)}) {
		reader.Push(part);
		try {
			while (auto body = reader.Next()) {
				taken += body->size() + 2;
				if (taken > size || bytes.find(*body) == std::string_view::npos)
					std::abort();
				std::vector<BulletHitInfo> hits;
				if (ReadList(*body, hits) && WriteList(hits).size() > body->size())
					std::abort();
			}
		} catch (const FormatError &) {
		}
	}
	return 0;
}
