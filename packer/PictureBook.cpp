#include "packer/PictureBook.h"

#include "packer/Glyphs.h"

#include <charconv>

namespace packer {

namespace {
bool ReadHexColor(const std::string &word, Pixel &color)
{
	std::uint32_t digits = 0;
	if (word.size() != 7 && word.size() != 9)
		return false;
	auto [end, error] = std::from_chars(word.data() + 1, word.data() + word.size(), digits, 16);
	if (word[0] != '#' || error != std::errc() || end != word.data() + word.size())
		return false;
	if (word.size() == 7)
		digits = digits << 8 | 0xff;
	float alpha = (digits & 0xff) / 255.0f;
	color = Pixel{(digits >> 24) / 255.0f, (digits >> 16 & 0xff) / 255.0f, (digits >> 8 & 0xff) / 255.0f, 1} * alpha;
	return true;
}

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
		} else if (kind == "piece") {
			ReadEntry(line, Kind::Piece, file.string());
		} else if (kind == "texture") {
			ReadEntry(line, Kind::Texture, file.string());
		} else if (kind == "sprite") {
			ReadEntry(line, Kind::Sprite, file.string());
		} else if (kind == "icon") {
			ReadEntry(line, Kind::Icon, file.string());
		} else {
			line.Fail("\"" + kind + "\" is none of color, texture, sprite, icon, piece; layers begin with a tab");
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
	std::string recipe = mColorText + std::to_string(entry.width) + " " + std::to_string(entry.height) + "\n";
	for (const Line &layer : entry.layers) {
		recipe += layer.Text() + "\n";
		Line words = layer;
		std::string kind = words.Word();
		if (kind == "under")
			kind = words.Word();
		if (kind != "use")
			continue;
		if (depth == 8)
			layer.Fail("pictures use each other in a circle");
		recipe += Recipe(Find(layer, words.Word()), depth + 1);
	}
	return recipe;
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

Picture PictureBook::Draw(const std::string &name, int scale) const
{
	return Draw(Find(name), scale);
}

Picture PictureBook::Draw(const Entry &entry, int scale) const
{
	Picture picture(entry.width * scale, entry.height * scale);
	for (const Line &layer : entry.layers)
		DrawLayer(picture, layer, scale);
	return picture;
}

void PictureBook::DrawLayer(Picture &picture, Line line, int scale) const
{
	std::string kind = line.Word();
	if (kind == "under") {
		Picture below(picture.Width(), picture.Height());
		DrawLayer(below, line, scale);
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
		Picture used = Draw(Find(line, line.Word()), scale);
		picture.Draw(used, Scaled(ReadStamp(line, used), scale));
	} else if (kind == "text") {
		std::string text = line.Word();
		float x = line.Number(), y = line.Number(), height = line.Number();
		Picture drawn = WhiteText(text, int(height * scale));
		Stamp stamp{.x = x, .y = y, .width = drawn.Width() * height / drawn.Height(), .height = height};
		stamp.tint = ReadColor(line);
		picture.Draw(drawn, Scaled(stamp, scale));
	} else if (kind == "outline") {
		float width = line.Number();
		picture.Outline(width * scale, ReadColor(line));
	} else if (kind == "shadow") {
		float x = line.Number(), y = line.Number(), blur = line.Number();
		picture.Shadow(x * scale, y * scale, blur * scale, ReadColor(line));
	} else if (IsShape(kind)) {
		Shape shape = ReadShape(line, kind);
		DrawShape(picture, std::move(shape), ReadFilling(line), scale);
	} else {
		line.Fail("\"" + kind + "\" is none of box, oval, shape, line, star, glyph, text, use, outline, shadow, under");
	}
	line.ExpectEnd();
}

void PictureBook::DrawShape(Picture &picture, Shape shape, Filling filling, int scale) const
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
	picture.Draw(shape.Scaled(scale), paint);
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
	float size = line.Number();
	float scale = size / std::max(picture.Width(), picture.Height());
	stamp.width = picture.Width() * scale;
	stamp.height = line.IsNumber() ? line.Number() : picture.Height() * scale;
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
	Pixel color;
	return !line.IsDone() && (mColors.contains(line.Peek()) || ReadHexColor(line.Peek(), color));
}

Pixel PictureBook::ReadColor(Line &line) const
{
	std::string word = line.Word();
	Pixel color;
	if (ReadHexColor(word, color))
		return color;
	auto place = mColors.find(word);
	if (place == mColors.end())
		line.Fail("\"" + word + "\" is no colour like #rrggbb and no named one");
	return place->second;
}

}
