#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Packed bytes in the gzip form, in which the board travels to the server and back.

std::string Gzip(std::string_view raw);

// Empty bytes stay empty. Damaged or cut-off bytes, and what would grow beyond the limit, are a FormatError.
std::string Gunzip(std::string_view packed, std::size_t limit = 64 << 20);

// The CRC-32 of the bytes, which tells damaged ones from whole ones.
std::uint32_t Checksum(std::string_view bytes);
