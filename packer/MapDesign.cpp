#include "packer/MapDesign.h"

#include <algorithm>

namespace packer {

namespace {
char ReadSign(Line &line)
{
	std::string word = line.Word();
	if (word.size() != 1)
		line.Fail("a sign is one character, not \"" + word + "\"");
	return word[0];
}

Pixel ReadColor(Line &line)
{
	const std::string word = line.Word();
	const std::optional<Pixel> color = HexColor(word);
	if (!color)
		line.Fail("\"" + word + "\" is no colour like #rrggbb");
	return *color;
}
}

MapDesign::MapDesign(const std::filesystem::path &file, bool isForOther)
{
	constexpr int largest = 200;
	Line day(file.string(), 0, "#3fa6dc #6fd0ea #a6ecec #f6feff #dcb981 #f7e2ae #b98a58 #e2f59a");
	ReadGround("shore", day);
	mGroundText.clear();
	std::deque<Line> lines = ReadLines(file);
	while (!lines.empty()) {
		Line line = lines.front();
		lines.pop_front();
		std::string kind = line.Word();
		if (kind == "map") {
			mName = line.Word();
			mWidth = line.Whole();
			mHeight = line.Whole();
			if (std::min(mWidth, mHeight) < 1 || std::max(mWidth, mHeight) > largest)
				line.Fail("a map is 1 to " + std::to_string(largest) + " cells wide and high");
			for (auto &layer : mLayers)
				layer.resize(mWidth * mHeight);
		} else if (kind == "ground") {
			if (isForOther)
				line.Fail("a map without land of its own lends none");
			const MapDesign other(file.parent_path() / (line.Word() + ".txt"), true);
			if (other.mWidth != mWidth || other.mHeight != mHeight)
				line.Fail("that map has another size");
			for (Layer layer : {Land, Areas, Fog})
				mLayers[layer] = other.mLayers[layer];
			mHasOwnGround = false;
		} else if (kind == "open") {
			while (!line.IsDone())
				mOpenAreas.push_back(line.Whole());
		} else if (kind == "place") {
			ReadPlace(line);
		} else if (kind == "thing") {
			char sign = ReadSign(line);
			mThings[sign] = line.Whole();
			mMeanings.push_back({Elements, mThings[sign], line.Place()});
		} else if (kind == "worker") {
			const int element = line.Whole();
			const float x = line.Number() - 0.5f;
			mWorkers.push_back({element, x, mHeight - line.Number() - 0.5f});
			mMeanings.push_back({Elements, element, line.Place()});
		} else if (kind == "put") {
			ReadPut(line);
		} else if (kind == "places" || kind == "things") {
			std::vector<char> signs = ReadPicture(line, lines);
			for (std::size_t i = 0; i < signs.size(); i++) {
				if (kind == "things") {
					if (signs[i] != '.' && !mThings.contains(signs[i]))
						line.Fail(std::string("nothing is said about the thing ") + signs[i]);
					mLayers[Elements][i] = signs[i] == '.' ? 0 : mThings[signs[i]];
					continue;
				}
				auto place = mPlaces.find(signs[i]);
				if (place == mPlaces.end())
					line.Fail(std::string("nothing is said about the place ") + signs[i]);
				mLayers[Areas][i] = place->second.area;
				mLayers[Land][i] = place->second.land;
				mLayers[Fog][i] = place->second.fog;
			}
		} else if (!ReadGround(kind, line)) {
			line.Fail("\"" + kind + "\" is none of map, ground, open, place, thing, worker, put, places, things, " +
					  "paint, path, trail, plaza, shore, dusk, lamp");
		}
	}
	if (mName.empty())
		throw SourceError(file.string(), "a map begins with \"map NAME WIDTH HEIGHT\"");
	PutThings();
}

void MapDesign::ReadPut(Line &line)
{
	const Meaning thing{Elements, line.Whole(), line.Place()};
	const int x = line.Whole(), y = line.Whole();
	if (x < 0 || y < 0 || x >= mWidth || y >= mHeight)
		line.Fail("that is outside the map");
	const auto [other, isNew] = mPut.emplace(y * mWidth + mWidth - 1 - x, thing);
	if (!isNew)
		line.Fail("something is put there already: " + other->second.place);
	mMeanings.push_back(thing);
}

void MapDesign::PutThings()
{
	for (const auto &[cell, thing] : mPut) {
		if (mLayers[Areas][cell] == 0)
			throw SourceError(thing.place, "no land that can be played on lies there");
		mLayers[Elements][cell] = thing.id;
	}
}

// Reads a line that is only about the look of the ground. Returns false when it is about something else.
bool MapDesign::ReadGround(const std::string &kind, Line &line)
{
	if (kind == "paint") {
		Painting &painting = mPaintings.emplace_back(Painting{line.Word(), 0, 0, line.Place()});
		painting.x = line.Number();
		painting.y = line.Number();
	} else if (kind == "path" || kind == "trail") {
		Path &path = mPaths.emplace_back();
		path.isTrail = kind == "trail";
		path.width = line.Number();
		while (!line.IsDone())
			path.points.push_back(line.Number());
		if (path.points.size() < 4 || path.points.size() % 2)
			line.Fail("points are pairs of numbers, at least two");
	} else if (kind == "plaza") {
		Plaza &plaza = mPlazas.emplace_back();
		for (float *number : {&plaza.x, &plaza.y, &plaza.radius})
			*number = line.Number();
	} else if (kind == "shore") {
		for (Pixel *color : {&mShore.deep, &mShore.near, &mShore.shallow, &mShore.foam, &mShore.wet, &mShore.dry,
				 &mShore.earth, &mShore.rim})
			*color = ReadColor(line);
	} else if (kind == "dusk") {
		mDusk = ReadColor(line);
	} else if (kind == "lamp") {
		Lamp &lamp = mLamps.emplace_back();
		for (float *number : {&lamp.x, &lamp.y, &lamp.radius})
			*number = line.Number();
		lamp.color = ReadColor(line);
	} else {
		return false;
	}
	line.ExpectEnd();
	mGroundText += line.Text() + "\n";
	return true;
}

void MapDesign::ReadPlace(Line &line)
{
	Place &place = mPlaces[ReadSign(line)];
	while (!line.IsDone()) {
		std::string word = line.Word();
		if (word == "area")
			mMeanings.push_back({Areas, place.area = line.Whole(), line.Place()});
		else if (word == "land")
			place.land = line.Whole();
		else if (word == "fog")
			place.fog = line.Whole();
		else
			line.Fail("\"" + word + "\" is none of area, land, fog");
	}
	// Land without an area is painted as sea, so nothing may stand on it.
	if (place.area == 0 && place.land == 0)
		line.Fail("land on which something can stand belongs to an area");
}

std::vector<char> MapDesign::ReadPicture(const Line &title, std::deque<Line> &lines) const
{
	std::vector<char> signs;
	for (int row = 0; row < mHeight; row++) {
		if (lines.empty() || lines.front().Depth() == 0)
			title.Fail("there are " + std::to_string(row) + " rows, not " + std::to_string(mHeight));
		const std::string &text = lines.front().Text();
		if (int(text.size()) != mWidth)
			lines.front().Fail("the row has " + std::to_string(text.size()) + " signs, not " + std::to_string(mWidth));
		signs.insert(signs.end(), text.rbegin(), text.rend());
		lines.pop_front();
	}
	return signs;
}

std::string MapDesign::ToText(Layer layer) const
{
	std::string text;
	for (int row = 0; row < mHeight; row++)
		for (int column = 0; column < mWidth; column++)
			text += (column ? "," : row ? "\n" : "") + std::to_string(At(layer, column, row));
	return text;
}

}
