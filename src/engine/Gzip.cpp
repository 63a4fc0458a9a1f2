#include "engine/Gzip.h"

#include "engine/FormatError.h"

#include <zlib.h>

#include <new>

namespace {
constexpr int GzipForm = 16 + MAX_WBITS;

Bytef *ZlibBytes(std::string_view text)
{
	return reinterpret_cast<Bytef *>(const_cast<char *>(text.data()));
}

struct Inflater : z_stream {
	explicit Inflater(std::string_view packed) : z_stream()
	{
		next_in = ZlibBytes(packed);
		avail_in = packed.size();
		if (inflateInit2(this, GzipForm) != Z_OK)
			throw std::bad_alloc();
	}
	~Inflater() { inflateEnd(this); }
};
}

std::string Gzip(std::string_view raw)
{
	z_stream stream{};
	// Only the fastest level writes the header that the server knows: 1F 8B 08, five zeros, 04, and 0 for the system.
	if (deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, GzipForm, MAX_MEM_LEVEL, Z_DEFAULT_STRATEGY) != Z_OK)
		throw std::bad_alloc();
	gz_header header{};
	deflateSetHeader(&stream, &header);
	std::string packed(deflateBound(&stream, raw.size()), '\0');
	stream.next_in = ZlibBytes(raw);
	stream.avail_in = raw.size();
	stream.next_out = ZlibBytes(packed);
	stream.avail_out = packed.size();
	deflate(&stream, Z_FINISH);
	packed.resize(stream.total_out);
	deflateEnd(&stream);
	return packed;
}

std::string Gunzip(std::string_view packed, std::size_t limit)
{
	std::string raw;
	if (packed.empty())
		return raw;
	Inflater stream(packed);
	for (int result = Z_OK; result != Z_STREAM_END;) {
		char block[16384];
		stream.next_out = ZlibBytes({block, sizeof(block)});
		stream.avail_out = sizeof(block);
		result = inflate(&stream, Z_NO_FLUSH);
		if (result != Z_OK && result != Z_STREAM_END)
			throw FormatError("packed data is damaged or cut off");
		raw.append(block, sizeof(block) - stream.avail_out);
		if (raw.size() > limit)
			throw FormatError("packed data unpacks to more than " + std::to_string(limit) + " bytes");
	}
	return raw;
}

std::uint32_t Checksum(std::string_view bytes)
{
	return crc32_z(0, ZlibBytes(bytes), bytes.size());
}
