#pragma once

#include <string>
#include <string_view>

// Bytes written as plain letters.

std::string ToBase64(std::string_view bytes);
// Line breaks and blanks are passed over; anything else that is no Base64 with its padding is a FormatError.
std::string FromBase64(std::string_view text);

// 32 lower-case hexadecimal digits. Good for telling whether a text has changed, never as protection.
std::string Md5(std::string_view bytes);
// 64 hexadecimal digits. Nobody can compute the text from them, but a short text can be found by trying.
std::string Sha256(std::string_view bytes);
