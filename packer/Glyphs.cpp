#include "packer/Glyphs.h"

#include "engine/Text.h"
#include "packer/Relief.h"

#include <SDL_ttf.h>
#include <charconv>
#include <filesystem>
#include <map>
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
constexpr FontFile textFont = {"Dosis-ExtraBold.otf", "fonts-dosis"};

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

// The fonts that are open, each in one size.
class OpenFonts {
public:
	OpenFonts() { TTF_Init(); }
	~OpenFonts()
	{
		for (const auto &[key, font] : mFonts)
			TTF_CloseFont(font);
		TTF_Quit();
	}

	TTF_Font *Get(const FontFile &file, int size)
	{
		TTF_Font *&font = mFonts[{file.name, size}];
		if (!font)
			font = TTF_OpenFont(FindFont(file).c_str(), size);
		if (!font)
			throw std::runtime_error("the font " + std::string(file.name) + " cannot be opened: " + TTF_GetError());
		return font;
	}

private:
	std::map<std::pair<std::string, int>, TTF_Font *> mFonts;
};

Picture Render(const FontFile &file, int size, const std::string &text)
{
	static OpenFonts fonts;
	std::lock_guard lock(fontLock);
	SDL_Surface *drawn = TTF_RenderUTF8_Blended(fonts.Get(file, size), text.c_str(), {255, 255, 255, 255});
	if (!drawn)
		throw std::runtime_error("\"" + text + "\" cannot be drawn: " + TTF_GetError());
	return Picture::FromSurface(drawn);
}

std::string FromCodePoints(const std::string &name)
{
	std::string text;
	for (std::size_t start = name.find('+'); start != std::string::npos; start = name.find('+', start + 1)) {
		std::uint32_t point = 0;
		std::from_chars(name.data() + start + 1, name.data() + name.size(), point, 16);
		AppendCharacter(text, point);
	}
	return text;
}
}

Picture ColorGlyph(const std::string &name)
{
	const Picture drawn = Render(colorFont, colorGlyphSize, name.starts_with("U+") ? FromCodePoints(name) : name);
	return Modelled(drawn.Part(drawn.Seen()), 0);
}

Picture WhiteText(const std::string &text, int size)
{
	return Render(textFont, size, text);
}

}
