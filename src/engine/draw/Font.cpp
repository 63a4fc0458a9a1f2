#include "engine/draw/Font.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/draw/SoftwareCanvas.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/Texture.h"

#include <SDL2/SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>

namespace {

// Letters are measured large, so that rounding to whole pixels does not show.
constexpr int MeasureSize = 128;

struct FontFile {
	const char *name;
	int face = 0;                   // which face of the file to use: some hold one for each country
	const char *language = nullptr; // the font is used for this language only
	const char *script = nullptr;   // the script, for letters that join
	int pictureSize = 0;            // the only size of fonts that are made of coloured pictures
	bool isForTitles = false;       // whether the font is used for titles only
	float scale = 1;                // above 1 for fonts with narrow letters
};
constexpr FontFile chain[] = {
	{.name = "Dosis-ExtraBold.otf", .isForTitles = true, .scale = 1.14f},
	{"NotoSans-Bold.ttf"},
	{"NotoSansCJK-Bold.ttc", 2, "zh"},
	{"NotoSansCJK-Bold.ttc", 3, "zh_TW"},
	{"NotoSansCJK-Bold.ttc", 0, "ja"},
	{"NotoSansCJK-Bold.ttc", 1, "ko"},
	{.name = "NotoSansDevanagari-Bold.ttf", .script = "Deva"},
	{"NotoSansSymbols-Bold.ttf"},
	{"NotoSansSymbols2-Regular.ttf"},
	{.name = "NotoColorEmoji.ttf", .pictureSize = 109},
};

// How much wider titles make each letter, and how much thicker the strokes of letters from another font than their own,
// for font size 1.
constexpr float TitleSpacing = 0.015f;
constexpr float TitleStroke = 0.014f;

std::vector<std::filesystem::path> FontFolders()
{
	std::vector<std::filesystem::path> folders = {"/usr/share/fonts", "/usr/local/share/fonts"};
	if (const char *data = std::getenv("XDG_DATA_HOME"); data && *data)
		folders.push_back(std::filesystem::path(data) / "fonts");
	if (const char *home = std::getenv("HOME"); home && *home) {
		folders.push_back(std::filesystem::path(home) / ".local/share/fonts");
		folders.push_back(std::filesystem::path(home) / ".fonts");
	}
	return folders;
}

// Returns the paths of all font files of the system, by file name.
std::unordered_map<std::string, std::string> FindFontFiles()
{
	namespace fs = std::filesystem;
	std::unordered_map<std::string, std::string> files;
	for (const fs::path &folder : FontFolders()) {
		std::error_code error;
		fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error), end;
		for (; !error && entry != end; entry.increment(error))
			files.emplace(entry->path().filename().string(), entry->path().string());
	}
	return files;
}

struct CloseFont {
	void operator()(TTF_Font *font) const { TTF_CloseFont(font); }
};
using OpenFont = std::unique_ptr<TTF_Font, CloseFont>;

// Removes the empty edges of the picture.
void CutEdges(Font::Painted &painted)
{
	const Pixels &all = painted.pixels;
	int left = all.width, top = all.height, right = 0, bottom = 0;
	for (int y = 0; y < all.height; y++) {
		for (int x = 0; x < all.width; x++) {
			if (all.At(x, y) == 0)
				continue;
			left = std::min(left, x);
			right = std::max(right, x + 1);
			top = std::min(top, y);
			bottom = std::max(bottom, y + 1);
		}
	}
	if (left >= right) {
		painted.pixels = {};
		return;
	}
	Pixels kept{right - left, bottom - top, {}};
	for (int y = top; y < bottom; y++) {
		auto row = all.data.begin() + std::size_t(y) * all.width;
		kept.data.insert(kept.data.end(), row + left, row + right);
	}
	painted.left += left;
	painted.top -= top;
	painted.pixels = std::move(kept);
}

Pixels FromSurface(const SDL_Surface &surface)
{
	// SDL_ttf has the same order of colours as Pixels, but alpha is not multiplied in yet.
	Pixels result{surface.w, surface.h, {}};
	result.data.reserve(std::size_t(surface.w) * surface.h);
	for (int y = 0; y < surface.h; y++) {
		const auto *row = reinterpret_cast<const std::uint32_t *>(
			static_cast<const std::uint8_t *>(surface.pixels) + std::size_t(y) * surface.pitch);
		for (int x = 0; x < surface.w; x++) {
			std::uint32_t alpha = row[x] >> 24;
			auto part = [&](int shift) { return ((row[x] >> shift & 255) * alpha + 127) / 255 << shift; };
			result.data.push_back(alpha << 24 | part(16) | part(8) | part(0));
		}
	}
	return result;
}

Font::Painted Scaled(const Font::Painted &painted, float scale)
{
	if (painted.pixels.Empty())
		return painted;
	const int width = std::max(1, int(painted.pixels.width * scale)),
			  height = std::max(1, int(painted.pixels.height * scale));
	const Texture picture = Texture::FromPixels("sign", painted.pixels);
	const float right = float(width), top = float(height);
	const Quad quad{picture.Image(), {{0, 0}, {right, 0}, {right, top}, {0, top}}, {0, 0, 1, 1}, {}};
	SoftwareCanvas canvas;
	canvas.Begin(width, height, {0, 0, 0, 0});
	canvas.Paint(&quad, 1, {0, 0, right, top});
	return {canvas.Read(), int(painted.left * scale), int(painted.top * scale)};
}

// Colours a letter: white above, a little cream in the lower half, as if the light came from above.
void Tone(Font::Painted &letter, int size)
{
	constexpr float height = 0.72f; // of a capital letter
	Pixels &pixels = letter.pixels;
	for (int y = 0; y < pixels.height; y++) {
		const float above = (letter.top - y) / (height * size);
		const float cream = std::clamp((0.62f - above) * 2, 0.f, 1.f);
		for (int x = 0; x < pixels.width; x++) {
			std::uint32_t &pixel = pixels.data[std::size_t(y) * pixels.width + x];
			const std::uint32_t alpha = pixel >> 24;
			auto part = [&](float lack) { return std::uint32_t(alpha * (1 - lack * cream)); };
			pixel = alpha << 24 | part(0.02f) << 16 | part(0.05f) << 8 | part(0.17f);
		}
	}
}

// Returns the box that is shown for a character that no font has.
Font::Painted Box(int size)
{
	const int width = std::max(3, size / 2), height = std::max(4, size * 7 / 10), edge = std::max(1, size / 16);
	Font::Painted box{{width, height, std::vector<std::uint32_t>(std::size_t(width) * height)}, size / 16, height};
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++)
			if (x < edge || y < edge || x >= width - edge || y >= height - edge)
				box.pixels.data[std::size_t(y) * width + x] = ~0u;
	return box;
}

}

struct Font::Face {
	std::string path;
	const FontFile &file;
	OpenFont measure;
	OpenFont paint;
	int paintSize = 0;
	bool isBroken = false;

	OpenFont Open(int size)
	{
		OpenFont font(TTF_OpenFontIndex(path.c_str(), size, file.face));
		if (!font) {
			LogWarning("The font " + path + " cannot be used: " + TTF_GetError());
			isBroken = true;
			return font;
		}
		TTF_SetFontHinting(font.get(), TTF_HINTING_LIGHT);
		if (file.script)
			TTF_SetFontScriptName(font.get(), file.script);
		return font;
	}
	TTF_Font *ForMeasure()
	{
		if (!measure && !isBroken)
			measure = Open(MeasureSize);
		return measure.get();
	}
	TTF_Font *ForPaint(int size)
	{
		if (!paint && !isBroken)
			paint = Open(size);
		if (paint && paintSize != size)
			TTF_SetFontSize(paint.get(), size);
		paintSize = size;
		return paint.get();
	}
};

Font &Font::Get()
{
	// Never closed: texts may be measured until the very end of the program.
	static Font &font = *new Font;
	return font;
}

Font::Font()
{
	if (TTF_Init() != 0) {
		LogError(std::string("Texts cannot be drawn: ") + TTF_GetError());
		return;
	}
	std::unordered_map<std::string, std::string> files = FindFontFiles();
	for (const FontFile &file : chain)
		if (auto place = files.find(file.name); place != files.end())
			mFaces.push_back(std::make_unique<Face>(place->second, file));
	if (!files.count(chain[0].name))
		LogError("A font is missing, titles look plain: install the package fonts-dosis");
	if (!files.count(chain[1].name) || !files.count(chain[2].name))
		LogError("Fonts are missing, texts show boxes: install the packages fonts-noto-core and fonts-noto-cjk");
}

Font::~Font() = default;

void Font::SetLanguage(std::string_view code)
{
	auto isOwn = [code](const FontFile &file) { return file.language && file.language == code; };
	mLanguage = std::ranges::any_of(chain, isOwn) ? code : "zh";
	for (auto &letters : mLetters)
		letters.clear();
}

bool Font::Joins(char32_t letter)
{
	return (letter >= 0x0900 && letter < 0x0980) || (letter >= 0xA8E0 && letter < 0xA900) || letter == 0x200C ||
		   letter == 0x200D;
}

template <class Measure>
const FontGlyph &Font::Add(std::string text, char32_t letter, FontKind kind, Measure measure)
{
	FontGlyph glyph{std::move(text), int(mGlyphs.size()), -1, 0.6f, kind};
	for (std::size_t i = 0; i < mFaces.size() && glyph.face < 0; i++) {
		const FontFile &file = mFaces[i]->file;
		if (file.isForTitles && kind != FontKind::Title)
			continue;
		TTF_Font *font = !file.language || file.language == mLanguage ? mFaces[i]->ForMeasure() : nullptr;
		if (!font || !TTF_GlyphIsProvided32(font, letter))
			continue;
		glyph.face = int(i);
		glyph.advance = file.scale * float(measure(font)) / (file.pictureSize ? file.pictureSize : MeasureSize);
		glyph.isPicture = file.pictureSize != 0;
		if (kind == FontKind::Title && !glyph.isPicture)
			glyph.advance += TitleSpacing;
	}
	return mGlyphs.emplace_back(std::move(glyph));
}

const FontGlyph &Font::Letter(char32_t letter, FontKind kind)
{
	const FontGlyph *&glyph = mLetters[int(kind)][letter];
	if (!glyph) {
		std::string text;
		AppendCharacter(text, letter);
		glyph = &Add(std::move(text), letter, kind, [letter](TTF_Font *font) {
			int left, right, bottom, top, advance = 0;
			TTF_GlyphMetrics32(font, letter, &left, &right, &bottom, &top, &advance);
			return advance;
		});
	}
	return *glyph;
}

const FontGlyph &Font::Word(std::string_view word, FontKind kind)
{
	const FontGlyph *&glyph = mWords[int(kind)][std::string(word)];
	if (!glyph) {
		std::size_t start = 0;
		std::string text(word);
		glyph = &Add(text, NextCharacter(word, start), kind, [&text](TTF_Font *font) {
			int width = 0, height;
			TTF_SizeUTF8(font, text.c_str(), &width, &height);
			return width;
		});
	}
	return *glyph;
}

Font::Painted Font::Painted::Grown(float distance) const
{
	const int reach = int(std::ceil(distance));
	return {pixels.Grown(distance), left - reach, top + reach};
}

Font::Painted Font::Paint(const FontGlyph &glyph, int size)
{
	const FontFile *file = glyph.face >= 0 ? &mFaces[glyph.face]->file : nullptr;
	TTF_Font *font = file ? mFaces[glyph.face]->ForPaint(int(std::lround(size * file->scale))) : nullptr;
	if (!font)
		return Box(size);
	SDL_Surface *surface = TTF_RenderUTF8_Blended(font, glyph.text.c_str(), {255, 255, 255, 255});
	if (!surface)
		return {}; // a space
	Painted painted{FromSurface(*surface), 0, TTF_FontAscent(font)};
	SDL_FreeSurface(surface);

	// When a letter reaches left of its origin, its whole picture begins there.
	std::size_t start = 0;
	int left = 0, right, bottom, top, advance;
	TTF_GlyphMetrics32(font, NextCharacter(glyph.text, start), &left, &right, &bottom, &top, &advance);
	painted.left = std::min(left, 0);
	CutEdges(painted);
	if (glyph.isPicture)
		return Scaled(painted, float(size) / file->pictureSize);
	if (glyph.kind == FontKind::Title) {
		if (!file->isForTitles)
			painted = painted.Grown(size * TitleStroke);
		Tone(painted, size);
	}
	return painted;
}
