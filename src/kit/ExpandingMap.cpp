#include "kit/ExpandingMap.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "kit/MapChunk.h"

#include <algorithm>
#include <utility>

bool ChunkSet::AddChunkAt(const Ref<MapChunk> &chunk, int depth)
{
	if (mChunks.try_emplace(depth, chunk).second)
		return true;
	LogWarning(Format("A chunk already stands at depth: {0} to set at {1},{2}", depth, x, y));
	return false;
}

Ref<MapChunk> ChunkSet::GetChunkAt(int depth, bool returnClosest) const
{
	if (mChunks.empty())
		return nullptr;
	if (returnClosest)
		depth = std::clamp(depth, std::min(mChunks.begin()->first, 0), std::max(mChunks.rbegin()->first, 0));
	const auto place = mChunks.find(depth);
	return place == mChunks.end() ? nullptr : place->second;
}

void ChunkSet::SetCoordinates(int newX, int newY)
{
	x = newX;
	y = newY;
	for (const auto &[depth, chunk] : mChunks)
		chunk->SetCoordinates(x, y);
}

ChunkSet *ExpandingMap::GetNodeAt(int x, int y) const
{
	if (x < 0 || y < 0 || x >= currentWidth || y >= currentHeight)
		return nullptr;
	return map[x + y * currentWidth].get();
}

ChunkSet &ExpandingMap::AddNodeAt(std::unique_ptr<ChunkSet> node, int x, int y)
{
	const int left = std::max(-x, 0), above = std::max(-y, 0);
	x += left;
	y += above;
	Expand(left, above, std::max(currentWidth + left, x + 1), std::max(currentHeight + above, y + 1));
	std::unique_ptr<ChunkSet> &place = map[x + y * currentWidth];
	place = std::move(node);
	place->SetCoordinates(x, y);
	return *place;
}

void ExpandingMap::Expand(int left, int above, int width, int height)
{
	if (width == currentWidth && height == currentHeight)
		return;
	std::vector<std::unique_ptr<ChunkSet>> larger(std::size_t(width) * height);
	for (int x = 0; x < currentWidth; x++)
		for (int y = 0; y < currentHeight; y++) {
			std::unique_ptr<ChunkSet> &place = larger[x + left + (y + above) * width];
			place = std::move(map[x + y * currentWidth]);
			if (place && (left || above))
				place->SetCoordinates(x + left, y + above);
		}
	map = std::move(larger);
	currentWidth = width;
	currentHeight = height;
}

std::string ExpandingMap::ToString() const
{
	std::string text = Format("Width: {0} Height: {1}\n", currentWidth, currentHeight);
	for (int y = 0; y < currentHeight; y++) {
		for (int x = 0; x < currentWidth; x++)
			text += GetNodeAt(x, y) ? "ChunkSet" : "null,";
		text += '\n';
	}
	return text;
}
