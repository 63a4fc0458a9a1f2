#include "packer/Glyphs.h"

#include <SDL_ttf.h>
#include <charconv>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>

namespace packer {

namespace {
constexpr int colorGlyphSize = 109; // the only size in which the colour font comes

struct FontFile {
	const char *name;
	const char *package;
};
constexpr FontFile colorFont = {"NotoColorEmoji.ttf", "fonts-noto-color-emoji"};
constexpr FontFile textFont = {"NotoSans-Bold.ttf", "fonts-noto-core"};

std::string FindFont(const FontFile &font)
{
	const char *home = std::getenv("HOME");
	const std::filesystem::path folders[] = {
		"/usr/share/fonts", "/usr/local/share/fonts", std::filesystem::path(home ? home : "/") / ".local/share/fonts"};
	for (const auto &folder : folders) {
		std::error_code error;
		for (std::filesystem::recursive_directory_iterator file(folder, error), end; !error && file != end;
			 file.increment(error))
			if (file->path().filename() == font.name)
				return file->path();
	}
	throw std::runtime_error("the font " + std::string(font.name) + " is missing; install the package " + font.package);
}

// The font library serves one caller at a time.
std::mutex fontLock;

TTF_Font *OpenFont(const FontFile &file, int size)
{
	static std::map<std::pair<std::string, int>, TTF_Font *> open;
	TTF_Font *&font = open[{file.name, size}];
	if (!font) {
		if (!TTF_WasInit())
			TTF_Init();
		font = TTF_OpenFont(FindFont(file).c_str(), size);
	}
	if (!font)
		throw std::runtime_error("the font " + std::string(file.name) + " cannot be opened: " + TTF_GetError());
	return font;
}

Picture Render(TTF_Font *font, const std::string &text)
{
	std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(
		TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}), SDL_FreeSurface);
	std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
		drawn ? SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr, SDL_FreeSurface);
	if (!surface)
		throw std::runtime_error("\"" + text + "\" cannot be drawn: " + TTF_GetError());
	Picture picture(surface->w, surface->h);
	for (int y = 0; y < surface->h; y++) {
		const auto *row = static_cast<const std::uint8_t *>(surface->pixels) + y * surface->pitch;
		for (int x = 0; x < surface->w; x++, row += 4) {
			float alpha = row[3] / 255.0f;
			picture.At(x, y) = {row[0] / 255.0f * alpha, row[1] / 255.0f * alpha, row[2] / 255.0f * alpha, alpha};
		}
	}
	return picture;
}

void AddUtf8(std::string &text, std::uint32_t point)
{
	if (point < 0x80) {
		text += char(point);
	} else if (point < 0x800) {
		text += {char(0xc0 | point >> 6), char(0x80 | (point & 63))};
	} else if (point < 0x10000) {
		text += {char(0xe0 | point >> 12), char(0x80 | (point >> 6 & 63)), char(0x80 | (point & 63))};
	} else {
		text += {char(0xf0 | point >> 18), char(0x80 | (point >> 12 & 63)), char(0x80 | (point >> 6 & 63)),
			char(0x80 | (point & 63))};
	}
}

std::string FromCodePoints(const std::string &name)
{
	std::string text;
	for (std::size_t start = name.find('+'); start != std::string::npos; start = name.find('+', start + 1)) {
		std::uint32_t point = 0;
		std::from_chars(name.data() + start + 1, name.data() + name.size(), point, 16);
		AddUtf8(text, point);
	}
	return text;
}
}

Picture ColorGlyph(const std::string &name)
{
	std::lock_guard lock(fontLock);
	return Render(OpenFont(colorFont, colorGlyphSize), name.starts_with("U+") ? FromCodePoints(name) : name).Trimmed();
}

Picture WhiteText(const std::string &text, int size)
{
	std::lock_guard lock(fontLock);
	return Render(OpenFont(textFont, size), text);
}

}
