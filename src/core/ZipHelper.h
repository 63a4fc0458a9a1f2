#pragma once

#include "engine/Encoding.h"
#include "engine/Gzip.h"
#include "engine/Text.h"

// How the board is sent to the server: its layers as packed texts, the rest as a packed record. An empty text packs to
// no bytes at all. What cannot be unpacked is a FormatError.
struct ZipHelper {
	static std::string ZipString(std::string_view raw) { return raw.empty() ? std::string() : Gzip(raw); }
	static std::string UnzipString(std::string_view zipped) { return ValidText(Gunzip(zipped)); }
	static std::string Compress(std::string_view raw) { return Gzip(raw); }
	static std::string Decompress(std::string_view zipped) { return Gunzip(zipped); }

	// The same as plain letters.
	static std::string GZipCompressString(std::string_view raw) { return ToBase64(ZipString(raw)); }
	static std::string GZipDecompressString(std::string_view text) { return UnzipString(FromBase64(text)); }
};
