// The text form of a map of walls, see BlockUtilities.h.

#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "kit/BlockUtilities.h"
#include "tilemap/OrientedBlock.h"
#include "tilemap/QuilletMapBoundObject.h"

#include <algorithm>

namespace {
constexpr char MAP_STRING_FIELD_DELIM = '^'; // ends each field: a dimension of the map, or a cell
constexpr char BLOCK_FIELD_DELIM = '%';      // separates the values within a field

constexpr int FirstCell = 10;

struct Writer {
	const BlockMap &map;
	std::vector<std::string> library; // the names of the blocks, each once
	std::string cells;

	void Add(const MapCell &cell)
	{
		const Ref<Block> block = map.GetBlockAt(cell);
		const bool isThere = block && !block->isNullBlock;
		const auto *oriented = dynamic_cast<const OrientedBlock *>(block.Get());
		cells += Format("{0}%{1}%{2},{3},{4}%", isThere ? PlaceOf(block->GetObject().Name()) : -1,
			isThere && oriented ? oriented->GetCurrentVariant() : 0, cell.x, cell.y, cell.depth);
		if (isThere)
			for (const auto &bound : block->GetObject().GetAllBelow<QuilletMapBoundObject>())
				cells += std::string(bound->GetDescription().Name()) + BLOCK_FIELD_DELIM;
		cells += MAP_STRING_FIELD_DELIM;
	}

	int PlaceOf(const std::string &name)
	{
		const int place = std::ranges::find(library, name) - library.begin();
		if (place == int(library.size()))
			library.push_back(name);
		return place;
	}
};

void LogBlock(std::string_view text)
{
	if (text.empty())
		return LogInfo("Empty block");
	const std::vector<std::string> fields = Split(text, BLOCK_FIELD_DELIM);
	if (fields.size() < 3)
		throw FormatError("a block lacks its place");
	const std::vector<std::string> place = Split(fields[2], ',');
	if (place.size() != 3)
		throw FormatError("a place has three numbers");
	LogInfo(Format("Block index: {0} Block variant: {1} Pos: {2},{3},{4}", ReadInt(fields[0]), ReadInt(fields[1]),
		ReadInt(place[0]), ReadInt(place[1]), ReadInt(place[2])));
	for (std::size_t i = 3; i < fields.size(); i++)
		if (!fields[i].empty())
			LogInfo("Block has subscriber: " + fields[i]);
}
}

std::string BlockUtilities::BlockmapToString(const BlockMap &map)
{
	Writer writer{map};
	for (int depth = map.mapLowerDepth; depth <= map.mapUpperDepth; depth++)
		for (int x = 0; x < map.GetMapWidth(); x++)
			for (int y = 0; y < map.GetMapHeight(); y++)
				writer.Add({x, y, depth});
	std::string text = Format("{0}^{1},{2},{3}^{4}^{5}^{6}^", map.GetObject().Name(), map.tileScale.x, map.tileScale.y,
		map.tileScale.z, map.chunkWidth, map.chunkHeight, int(map.growthAxis));
	text += Format("{0}^{1}^{2}^{3}^", map.GetMapWidth(), map.GetMapHeight(), map.mapLowerDepth, map.mapUpperDepth);
	for (const std::string &name : writer.library)
		text += name + BLOCK_FIELD_DELIM;
	return text + MAP_STRING_FIELD_DELIM + writer.cells;
}

void BlockUtilities::StringToBlockMap(std::string_view text)
try {
	const std::vector<std::string> fields = Split(text, MAP_STRING_FIELD_DELIM);
	if (fields.size() < FirstCell)
		return LogWarning("this is no map: " + std::string(TextStart(text, 40)));
	auto number = [&fields](int place) { return ReadInt(fields[place]); };
	LogInfo("Map name: " + fields[0]);
	LogInfo("Tile Scale: " + fields[1]);
	LogInfo(Format("Chunk width: {0} Chunk height: {1}", number(2), number(3)));
	LogInfo(std::string("Growth axis: ") + (number(4) == int(GrowthAxis::Up) ? "Up" : "Forward"));
	LogInfo(Format("Lower depth: {0} Upper depth: {1}", number(7), number(8)));
	LogInfo(Format("Width: {0} Height: {1}", number(5), number(6)));
	LogInfo("Block library: " + fields[9]);
	LogInfo("All blocks:");
	for (std::size_t i = FirstCell; i < fields.size(); i++)
		LogBlock(fields[i]);
} catch (const FormatError &error) {
	LogWarning(std::string("the map ends here: ") + error.what());
}
