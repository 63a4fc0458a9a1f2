#include "packer/PictureBook.h"

#include "packer/Glyphs.h"
#include "packer/Plants.h"
#include "packer/Relief.h"
#include "packer/Strewing.h"

#include <algorithm>

namespace packer {

namespace {
constexpr Pixel meadowShade = {0x33 / 255.0f, 0x52 / 255.0f, 0x1c / 255.0f, 1};
constexpr Gardener::CloudColors dayClouds = {{0.933f, 0.941f, 0.992f, 1}, {0.725f, 0.765f, 0.918f, 1},
	{1, 0.996f, 0.984f, 1}, {1, 1, 1, 1}}; // the body from above to below, its lobes, and the light on them
constexpr float smallestBody = 16;         // pixels; what is smaller stays flat

std::vector<float> ReadPoints(Line &line)
{
	std::vector<float> points;
	while (line.IsNumber())
		points.push_back(line.Number());
	if (points.size() < 4 || points.size() % 2)
		line.Fail("points are pairs of numbers, at least two");
	return points;
}

Stamp Scaled(Stamp stamp, float scale)
{
	stamp.x *= scale;
	stamp.y *= scale;
	stamp.width *= scale;
	stamp.height *= scale;
	return stamp;
}

Shape ReadShape(Line &line, const std::string &kind)
{
	if (kind == "box") {
		float x = line.Number(), y = line.Number(), width = line.Number(), height = line.Number(), round = 0;
		if (line.NextIs("round")) {
			line.Word();
			round = line.Number();
		}
		return Box(x, y, width, height, round);
	}
	if (kind == "oval") {
		float x = line.Number(), y = line.Number(), radiusX = line.Number();
		return Oval(x, y, radiusX, line.IsNumber() ? line.Number() : radiusX);
	}
	if (kind == "star") {
		float x = line.Number(), y = line.Number(), outer = line.Number(), inner = line.Number();
		return Star(x, y, outer, inner, line.Whole());
	}
	const bool isStroke = kind == "line";
	const float width = isStroke ? line.Number() : 0;
	std::vector<float> points = ReadPoints(line);
	if (line.NextIs("smooth")) {
		line.Word();
		points = Smooth(points, !isStroke);
	}
	return isStroke ? Stroke(std::move(points), width) : Polygon(std::move(points));
}

bool IsShape(const std::string &kind)
{
	return kind == "box" || kind == "oval" || kind == "star" || kind == "shape" || kind == "line";
}
}

PictureBook::PictureBook(const std::filesystem::path &folder)
{
	for (const auto &file : FilesIn(folder, ".txt"))
		Read(file);
}

void PictureBook::Read(const std::filesystem::path &file)
{
	mIsModelled = false;
	for (Line &line : ReadLines(file)) {
		if (line.Depth() > 0) {
			if (mEntries.empty() || mEntries.back()->file != file.string())
				line.Fail("a layer must stand below a picture");
			mEntries.back()->layers.push_back(line);
			continue;
		}
		std::string kind = line.Word();
		if (kind == "color") {
			std::string name = line.Word();
			mColors[name] = ReadColor(line);
			mColorText += line.Text() + "\n";
		} else if (kind == "modelled") {
			mIsModelled = true;
		} else if (kind == "piece") {
			ReadEntry(line, Kind::Piece, file.string());
		} else if (kind == "texture") {
			ReadEntry(line, Kind::Texture, file.string());
		} else if (kind == "sprite") {
			ReadEntry(line, Kind::Sprite, file.string());
		} else if (kind == "icon") {
			ReadEntry(line, Kind::Icon, file.string());
		} else {
			line.Fail(
				"\"" + kind + "\" is none of color, modelled, texture, sprite, icon, piece; layers begin with a tab");
		}
	}
}

void PictureBook::ReadEntry(Line &line, Kind kind, const std::string &file)
{
	auto entry = std::make_unique<Entry>();
	entry->kind = kind;
	entry->file = file;
	entry->place = line.Place();
	entry->name = line.Word();
	entry->width = line.Whole();
	entry->height = line.Whole();
	if (entry->width < 1 || entry->height < 1 || entry->width > 2048 || entry->height > 2048)
		line.Fail("a picture is 1 to 2048 pixels wide and high");
	if (line.NextIs("border")) {
		line.Word();
		entry->left = entry->right = entry->top = entry->bottom = line.Whole();
		if (line.IsNumber())
			entry->top = entry->bottom = line.Whole();
		if (entry->left + entry->right > entry->width || entry->top + entry->bottom > entry->height)
			line.Fail("the borders are wider than the picture");
	}
	const bool isFlat = line.NextIs("flat");
	if (isFlat)
		line.Word();
	entry->isModelled = mIsModelled && !isFlat;
	line.ExpectEnd();
	if (!mByName.emplace(entry->name, entry.get()).second)
		line.Fail("there is a picture " + entry->name + " already");
	mEntries.push_back(std::move(entry));
}

const PictureBook::Entry &PictureBook::Find(const Line &line, const std::string &name) const
{
	auto place = mByName.find(name);
	if (place == mByName.end())
		line.Fail("there is no picture " + name);
	return *place->second;
}

std::string PictureBook::Recipe(const Entry &entry, int depth) const
{
	std::string recipe = mColorText;
	for (const int size : {entry.width, entry.height, entry.left, entry.right, entry.top, entry.bottom})
		recipe += std::to_string(size) + " ";
	recipe += entry.isModelled ? "modelled\n" : "\n";
	for (const Line &layer : entry.layers) {
		recipe += layer.Text() + "\n";
		for (const std::string &name : UsedBy(layer)) {
			if (depth == 8)
				layer.Fail("pictures use each other in a circle");
			recipe += Recipe(Find(layer, name), depth + 1);
		}
	}
	return recipe;
}

std::vector<std::string> PictureBook::UsedBy(Line layer) const
{
	std::string kind = layer.Word();
	if (kind == "under")
		kind = layer.Word();
	if (kind == "use")
		return {layer.Word()};
	if (kind != "strew")
		return {};
	layer.Whole();
	return Strewing::ReadNames(layer);
}

const PictureBook::Entry &PictureBook::Find(const std::string &name) const
{
	auto place = mByName.find(name);
	if (place == mByName.end())
		throw std::runtime_error("there is no picture " + name);
	return *place->second;
}

std::string PictureBook::Recipe(const std::string &name) const
{
	return Recipe(Find(name));
}

const Picture &PictureBook::Draw(const std::string &name, int scale) const
{
	return Draw(Find(name), scale);
}

const Picture &PictureBook::Draw(const Entry &entry, int scale) const
{
	std::unique_lock lock(mLock);
	Drawn &drawn = mDrawn[{&entry, scale}];
	lock.unlock();
	std::call_once(drawn.isReady, [&] { drawn.picture = DrawLayers(entry, scale); });
	return drawn.picture;
}

Picture PictureBook::DrawLayers(const Entry &entry, int scale) const
{
	Picture picture(entry.width * scale, entry.height * scale);
	for (const Line &layer : entry.layers)
		DrawLayer(entry, picture, layer, scale);
	return picture;
}

void PictureBook::DrawLayer(const Entry &entry, Picture &picture, Line line, int scale) const
{
	std::string kind = line.Word();
	if (kind == "under") {
		Picture below(picture.Width(), picture.Height());
		DrawLayer(entry, below, line, scale);
		picture.PutUnder(below);
		return;
	}
	if (kind == "glyph") {
		std::string name = line.Word();
		Picture glyph = ColorGlyph(name);
		if (glyph.Width() == 0)
			line.Fail("the colour font has no " + name);
		picture.Draw(glyph, Scaled(ReadStamp(line, glyph), scale));
	} else if (kind == "use") {
		const Picture &used = Draw(Find(line, line.Word()), scale);
		picture.Draw(used, Scaled(ReadStamp(line, used), scale));
	} else if (kind == "text") {
		std::string text = line.Word();
		float x = line.Number(), y = line.Number(), height = line.Positive();
		Picture drawn = WhiteText(text, int(height * scale));
		Stamp stamp{.x = x, .y = y, .width = drawn.Width() * height / drawn.Height(), .height = height};
		stamp.tint = ReadColor(line);
		picture.Draw(drawn, Scaled(stamp, scale));
	} else if (kind == "outline") {
		float width = line.Number();
		picture.Outline(width * scale, ReadColor(line));
	} else if (kind == "contour") {
		const float width = line.Number();
		Contour(picture, width * scale, line.IsDone() ? meadowShade : ReadColor(line));
	} else if (kind == "ground") {
		const float x = line.Number(), y = line.Number();
		Ground(picture, x * scale, y * scale, line.Positive() * scale, scale);
	} else if (kind == "strew") {
		Strew(picture, line, scale);
	} else if (kind == "shadow") {
		float x = line.Number(), y = line.Number(), blur = line.Number();
		picture.Shadow(x * scale, y * scale, blur * scale, ReadColor(line));
	} else if (IsShape(kind)) {
		Shape shape = ReadShape(line, kind);
		DrawShape(picture, std::move(shape), ReadFilling(line), entry.isModelled && kind != "line", scale);
	} else if (!DrawPlant(kind, picture, line, scale)) {
		line.Fail(
			"\"" + kind +
			"\" is none of box, oval, shape, line, star, glyph, text, use, outline, contour, shadow, ground, under, "
			"crown, bush, vine, fronds, blades, blossom, cloud, strew");
	}
	line.ExpectEnd();
}

void PictureBook::DrawShape(Picture &picture, Shape shape, Filling filling, bool isModelled, int scale) const
{
	Paint &paint = filling.paint;
	paint.edgeWidth *= scale;
	paint.blur *= scale;
	paint.rim.width *= scale;
	shape = shape.Turned(filling.turn);
	if (filling.lip > 0) {
		Paint lip{
			.top = filling.lipColor, .bottom = filling.lipColor, .edgeWidth = paint.edgeWidth, .edge = paint.edge};
		picture.Draw(shape.Swept(filling.lip).Scaled(scale), lip);
	}
	if (!isModelled || paint.blur > 0 || paint.rim.width > 0) {
		picture.Draw(shape.Scaled(scale), paint);
		return;
	}
	// The shape is modelled by itself, as what lies below it is no part of its body.
	const Area area = shape.Scaled(scale).GetArea().Wider(1);
	const int left = std::max(0, int(area.left)), top = std::max(0, int(area.top));
	Picture alone(std::max(0, std::min(picture.Width(), int(area.right) + 1) - left),
		std::max(0, std::min(picture.Height(), int(area.bottom) + 1) - top));
	alone.Draw(shape.Scaled(scale).Moved(-left, -top), paint);
	picture.Lay(Modelled(alone, smallestBody * scale), left, top);
}

bool PictureBook::DrawPlant(const std::string &kind, Picture &picture, Line &line, int scale) const
{
	Gardener gardener(picture, scale, Dice(line.Text()));
	auto readGreens = [&] {
		const Pixel dark = ReadColor(line), middle = ReadColor(line);
		return Gardener::Greens{dark, middle, ReadColor(line)};
	};
	if (kind == "crown" || kind == "bush") {
		const float x = line.Number(), y = line.Number(), wide = line.Number() / 2, high = line.Number() / 2;
		const Area area{x - wide, y - high, x + wide, y + high};
		if (kind == "crown")
			gardener.Crown(area, readGreens());
		else
			gardener.Bush(area, readGreens());
	} else if (kind == "fronds") {
		const float x = line.Number(), y = line.Number(), length = line.Number(), spread = line.Number();
		gardener.Fronds(x, y, length, spread, readGreens());
	} else if (kind == "vine") {
		const float width = line.Number();
		const std::vector<float> points = Smooth(ReadPoints(line), false);
		gardener.Vine(points, width, readGreens());
	} else if (kind == "blades") {
		const float x = line.Number(), foot = line.Number(), width = line.Number(), height = line.Number();
		std::vector<Pixel> colors = {ReadColor(line)};
		while (!line.IsDone())
			colors.push_back(ReadColor(line));
		gardener.Blades(x, foot, width, height, colors);
	} else if (kind == "blossom") {
		const float x = line.Number(), y = line.Number(), radius = line.Number();
		const Pixel petals = ReadColor(line);
		gardener.Blossom(x, y, radius, petals, ReadColor(line));
	} else if (kind == "cloud") {
		const float x = line.Number(), y = line.Number(), width = line.Number();
		const std::vector<std::string> forms = {"wide", "tall", "large", "small"};
		const auto form = std::ranges::find(forms, line.Word());
		if (form == forms.end())
			line.Fail("a cloud is wide, tall, large or small");
		Gardener::CloudColors colors = dayClouds;
		if (!line.IsDone())
			for (Pixel *color : {&colors.top, &colors.bottom, &colors.white, &colors.shine})
				*color = ReadColor(line);
		gardener.Cloud(x, y, width, Gardener::CloudForm(form - forms.begin()), colors);
	} else {
		return false;
	}
	return true;
}

void PictureBook::Strew(Picture &picture, Line &line, int scale) const
{
	Dice dice(line.Text());
	const Strewing strewing(line, dice);
	for (const Strewing::Copy &copy : strewing.Copies()) {
		const Picture &one = Draw(Find(line, copy.picture), scale);
		const float unit = copy.size / std::max(one.Width(), one.Height());
		Stamp stamp{.x = copy.x, .y = copy.y, .width = one.Width() * unit, .height = one.Height() * unit};
		stamp.turn = copy.turn;
		stamp.isMirrored = copy.isMirrored;
		picture.Draw(one, Scaled(stamp, scale));
	}
}

PictureBook::Filling PictureBook::ReadFilling(Line &line) const
{
	Filling filling;
	Paint &paint = filling.paint;
	while (!line.IsDone()) {
		std::string word = line.Word();
		if (word == "fill") {
			paint.top = paint.bottom = ReadColor(line);
			if (IsColor(line))
				paint.bottom = ReadColor(line);
		} else if (word == "edge") {
			paint.edgeWidth = line.Number();
			paint.edge = ReadColor(line);
		} else if (word == "blur") {
			paint.blur = line.Number();
		} else if (word == "turn") {
			filling.turn = line.Number();
		} else if (word == "rim" || word == "sunken") {
			paint.rim.isSunken = word == "sunken";
			paint.rim.width = line.Number();
			if (line.IsNumber())
				paint.rim.strength = line.Number();
		} else if (word == "shine") {
			paint.rim.shine = line.Number();
		} else if (word == "lip") {
			filling.lip = line.Number();
			filling.lipColor = ReadColor(line);
		} else {
			line.Fail("\"" + word + "\" is none of fill, edge, blur, turn, rim, sunken, shine, lip");
		}
	}
	return filling;
}

Stamp PictureBook::ReadStamp(Line &line, const Picture &picture) const
{
	Stamp stamp;
	stamp.x = line.Number();
	stamp.y = line.Number();
	float size = line.Positive();
	float scale = size / std::max(picture.Width(), picture.Height());
	stamp.width = picture.Width() * scale;
	stamp.height = line.IsNumber() ? line.Positive() : picture.Height() * scale;
	while (!line.IsDone()) {
		std::string word = line.Word();
		if (word == "turn")
			stamp.turn = line.Number();
		else if (word == "flip")
			stamp.isMirrored = true;
		else if (word == "fade")
			stamp.fade = line.Number();
		else if (word == "hue")
			stamp.hue = line.Number();
		else if (word == "vivid")
			stamp.vivid = line.Number();
		else if (word == "light")
			stamp.light = line.Number();
		else if (word == "tint")
			stamp.tint = ReadColor(line);
		else
			line.Fail("\"" + word + "\" is none of turn, flip, fade, hue, vivid, light, tint");
	}
	return stamp;
}

bool PictureBook::IsColor(const Line &line) const
{
	return !line.IsDone() && (mColors.contains(line.Peek()) || HexColor(line.Peek()));
}

Pixel PictureBook::ReadColor(Line &line) const
{
	const std::string word = line.Word();
	if (const std::optional<Pixel> color = HexColor(word))
		return *color;
	auto place = mColors.find(word);
	if (place == mColors.end())
		line.Fail("\"" + word + "\" is no colour like #rrggbb and no named one");
	return place->second;
}

}
