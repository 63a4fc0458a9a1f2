#pragma once

#include <string>
#include <string_view>

// Bytes as text: Base64 and hashes.

std::string ToBase64(std::string_view bytes);
// Ignores line breaks and spaces. Throws FormatError for anything else that is not Base64 with its padding.
std::string FromBase64(std::string_view text);

// 32 lower-case hexadecimal digits. Good for telling whether a text has changed, never as protection.
std::string Md5(std::string_view bytes);
// 64 hexadecimal digits. Nobody can compute the text from them, but a short text can be found by trying.
std::string Sha256(std::string_view bytes);
