#include "engine/Encoding.h"

#include "engine/FormatError.h"

#include <glib.h>

#include <memory>

namespace {
using GlibText = std::unique_ptr<gchar, decltype(&g_free)>;

const guchar *GlibBytes(std::string_view text)
{
	return reinterpret_cast<const guchar *>(text.data());
}

bool IsBase64(std::string_view text)
{
	constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
	const auto letters = std::min(text.find_first_not_of(alphabet), text.size());
	const std::string_view padding = text.substr(letters);
	return text.size() % 4 == 0 && (padding.empty() || padding == "=" || padding == "==");
}
}

std::string ToBase64(std::string_view bytes)
{
	return GlibText(g_base64_encode(GlibBytes(bytes), bytes.size()), g_free).get();
}

std::string FromBase64(std::string_view text)
{
	std::string bytes(text);
	std::erase_if(bytes, [](char letter) { return g_ascii_isspace(letter); });
	if (!IsBase64(bytes))
		throw FormatError("not a Base64 text");
	if (bytes.empty())
		return bytes;
	gsize length = 0;
	g_base64_decode_inplace(bytes.data(), &length);
	bytes.resize(length);
	return bytes;
}

std::string Md5(std::string_view bytes)
{
	return GlibText(g_compute_checksum_for_data(G_CHECKSUM_MD5, GlibBytes(bytes), bytes.size()), g_free).get();
}

std::string Sha256(std::string_view bytes)
{
	return GlibText(g_compute_checksum_for_data(G_CHECKSUM_SHA256, GlibBytes(bytes), bytes.size()), g_free).get();
}
