#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Compression in the gzip format, in which the board is sent to the server and back.

std::string Gzip(std::string_view raw);

// Throws FormatError when the bytes are damaged or cut off, or would unpack to more than `limit`. Empty bytes stay
// empty.
std::string Gunzip(std::string_view packed, std::size_t limit = 64 << 20);

// The CRC-32 of the bytes, for detecting damage.
std::uint32_t Checksum(std::string_view bytes);
