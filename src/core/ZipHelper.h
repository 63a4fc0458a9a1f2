#pragma once

#include "engine/Encoding.h"
#include "engine/Gzip.h"
#include "engine/Text.h"

// Compresses the board with gzip for the server. ZipString is for its layers, which are texts, and Compress for the
// rest, which are records. Only ZipString turns an empty text into no bytes at all. Damaged bytes throw a FormatError.
struct ZipHelper {
	static std::string ZipString(std::string_view raw) { return raw.empty() ? std::string() : Gzip(raw); }
	static std::string UnzipString(std::string_view zipped) { return ValidText(Gunzip(zipped)); }
	static std::string Compress(std::string_view raw) { return Gzip(raw); }
	static std::string Decompress(std::string_view zipped) { return Gunzip(zipped); }

	// ZipString and UnzipString with the bytes as Base64.
	static std::string GZipCompressString(std::string_view raw) { return ToBase64(ZipString(raw)); }
	static std::string GZipDecompressString(std::string_view text) { return UnzipString(FromBase64(text)); }
};
