#include "kit/StreamingMap.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "tilemap/OrientedBlock.h"
#include "tilemap/QuilletMapBoundObject.h"

#include <algorithm>
#include <utility>

DESCRIBE(StreamingMap)

std::string StreamingMapNode::ToSaveString(char delimiter) const
{
	std::string text = blockPrefab ? blockPrefab->GetObject().Name() : "";
	text += delimiter;
	if (backgroundEntry)
		text += backgroundEntry->texture.Name();
	return text + delimiter + ToText(vIndex) + delimiter + OnToSaveString(delimiter);
}

void StreamingMapNode::FromSaveString(std::string_view text, char delimiter, const Dictionary &dictionary)
{
	const std::vector<std::string> parts = Split(text, delimiter);
	if (parts.size() < 3)
		return;
	const auto block = dictionary.blocks.find(parts[0]);
	blockPrefab = block == dictionary.blocks.end() ? nullptr : block->second;
	const auto material = dictionary.materials.find(parts[1]);
	backgroundEntry = material == dictionary.materials.end() ? nullptr : material->second;
	vIndex = TryReadInt(parts[2]).value_or(-1);
	OnLoadFromString(parts, dictionary);
}

void StreamingMap::GenerateMap(
	int newWidth, int newHeight, int newDepth, const BlockUtilities::Plan &plan, const Pace &pace)
{
	mPace = pace;
	if (blockMap)
		return;
	InitializePrefabMap(newWidth, newHeight, newDepth);
	blockMap = BlockUtilities::CreateBlockMap(plan);
	blockMap->GetObject().SetParent(GetObject());
	blockMap->pool.EnablePooling();
}

void StreamingMap::SetMap(BlockMap &map)
{
	blockMap = map;
	map.pool.EnablePooling();
	InitializePrefabMap(map.GetMapWidth(), map.GetMapHeight(), map.mapUpperDepth - map.mapLowerDepth + 1);
}

void StreamingMap::InitializePrefabMap(int newWidth, int newHeight, int newDepth)
{
	if (!nodeMap.empty())
		return;
	width = newWidth;
	height = newHeight;
	depth = newDepth;
	nodeMap.resize(std::size_t(width) * height * depth);
}

void StreamingMap::ClearPrefabMap()
{
	nodeMap.clear();
	width = height = depth = 0;
}

int StreamingMap::GetIndexFor(const MapCell &cell) const
{
	const bool isInside =
		cell.x >= 0 && cell.x < width && cell.y >= 0 && cell.y < height && cell.depth >= 0 && cell.depth < depth;
	return isInside ? cell.x + width * (cell.y + height * cell.depth) : -1;
}

StreamingMapNode *StreamingMap::GetNodeAt(const MapCell &cell) const
{
	const int index = GetIndexFor(cell);
	return index < 0 ? nullptr : nodeMap[index].get();
}

StreamingMapNode *StreamingMap::NodeFor(const MapCell &cell)
{
	const int index = GetIndexFor(cell);
	if (index < 0)
		return nullptr;
	if (!nodeMap[index])
		nodeMap[index] = std::make_unique<StreamingMapNode>();
	return nodeMap[index].get();
}

Ref<Block> StreamingMap::GetBlockPrefabAt(const MapCell &cell) const
{
	const StreamingMapNode *node = GetNodeAt(cell);
	return node ? node->blockPrefab : nullptr;
}

int StreamingMap::GetBlockVariantAt(const MapCell &cell) const
{
	const StreamingMapNode *node = GetNodeAt(cell);
	return node ? std::max(node->vIndex, 0) : 0;
}

void StreamingMap::SetBlockNodeAt(std::unique_ptr<StreamingMapNode> node, const MapCell &cell)
{
	if (const int index = GetIndexFor(cell); index >= 0)
		nodeMap[index] = std::move(node);
}

void StreamingMap::SetBlockPrefabAt(const Ref<Block> &prefab, const MapCell &cell, int variant)
{
	if (StreamingMapNode *node = NodeFor(cell)) {
		node->blockPrefab = prefab;
		node->vIndex = variant;
	}
}

void StreamingMap::SetVariantAt(int variant, const MapCell &cell)
{
	if (StreamingMapNode *node = GetNodeAt(cell))
		node->vIndex = variant;
}

void StreamingMap::SetBackgroundAt(const StreamingMapNode::Backdrop &material, const MapCell &cell)
{
	if (StreamingMapNode *node = NodeFor(cell))
		node->backgroundEntry = material;
}

bool StreamingMap::IsOnOuterRim(const MapCell &focus, const MapCell &target) const
{
	return SquaredDistance(focus, target) == (drawRadius + 1) * (drawRadius + 1);
}

bool StreamingMap::IsInFocus(const MapCell &cell) const
{
	const MapCell way = cell - mFocus;
	return GetIndexFor(cell) >= 0 && std::max({std::abs(way.x), std::abs(way.y), std::abs(way.depth)}) <= drawRadius &&
		   SquaredDistance(cell, mFocus) <= (drawRadius + 1) * (drawRadius + 1);
}

template <class Visit>
void StreamingMap::ForEachInFocus(Visit visit) const
{
	const MapCell reach{drawRadius, drawRadius, drawRadius}, first = mFocus - reach, last = mFocus + reach;
	for (int z = std::max(first.depth, 0); z <= std::min(last.depth, depth - 1); z++)
		for (int y = std::max(first.y, 0); y <= std::min(last.y, height - 1); y++)
			for (int x = std::max(first.x, 0); x <= std::min(last.x, width - 1); x++)
				if (IsInFocus({x, y, z}))
					visit(MapCell{x, y, z});
}

void StreamingMap::DrawMap(const MapCell &focus, int radius, bool bypassQueue)
{
	if (!blockMap) {
		LogWarning("No block map: aborting");
		return;
	}
	std::vector<MapCell> before;
	ForEachInFocus([&before](const MapCell &cell) { before.push_back(cell); });
	mFocus = focus;
	drawRadius = radius;

	for (const MapCell &cell : before) {
		if (IsInFocus(cell))
			continue;
		std::erase(toBeCreated, cell);
		blockMap->backgrounds.RemoveFromBackground(cell);
		toBeDestroyed.push_back(cell);
	}
	std::ranges::sort(before);
	ForEachInFocus([&](const MapCell &cell) {
		if (std::ranges::binary_search(before, cell))
			return;
		std::erase(toBeDestroyed, cell);
		ShowBackground(cell);
		toBeCreated.push_back(cell);
	});
	SortAllCollections();
	if (!bypassQueue)
		return;
	for (const MapCell &cell : std::exchange(toBeDestroyed, {}))
		DestroyBlock(cell);
	for (const MapCell &cell : std::exchange(toBeCreated, {}))
		InstantiateBlock(cell);
}

// Sorts both queues by distance: the nearest cells are created first, the farthest destroyed first.
void StreamingMap::SortAllCollections()
{
	auto distance = [this](const MapCell &cell) { return SquaredDistance(cell, mFocus); };
	std::ranges::stable_sort(toBeCreated, std::greater(), distance);
	std::ranges::stable_sort(toBeDestroyed, {}, distance);
}

void StreamingMap::OnFrame()
{
	auto pass = [this](float &waited, float rate, std::vector<MapCell> &queue,
					void (StreamingMap::*act)(const MapCell &)) {
		waited += Time::Delta();
		if (waited < rate)
			return;
		waited = rate > 0 ? waited - rate : 0;
		for (int i = 0; i < mPace.actionsPerPass && !queue.empty(); i++) {
			const MapCell cell = queue.back();
			queue.pop_back();
			(this->*act)(cell);
		}
	};
	pass(lastDelete, mPace.deleteRate, toBeDestroyed, &StreamingMap::DestroyBlock);
	pass(lastCreate, mPace.createRate, toBeCreated, &StreamingMap::InstantiateBlock);
}

// Creates the block of a cell, unless the cell still has a block of the same name: one that was not removed yet, or
// that may not be removed.
void StreamingMap::InstantiateBlock(const MapCell &cell)
{
	StreamingMapNode *node = GetNodeAt(cell);
	const Ref<Block> prefab = node ? node->blockPrefab : nullptr;
	const Ref<Block> there = blockMap->GetBlockAt(cell);
	if (there && prefab && there->GetObject().Name() == prefab->GetObject().Name())
		return;
	const Ref<Block> block = BlockUtilities::CopyBlock(*blockMap, prefab);
	if (auto *oriented = dynamic_cast<OrientedBlock *>(block.Get())) {
		if (node->vIndex < 0) {
			oriented->PreRandomiseBlockOrientations();
			node->vIndex = oriented->GetCurrentVariant();
		}
		oriented->SetVariant(node->vIndex);
	}
	BlockUtilities::AddBlockToMap(*blockMap, block, cell, {});
}

void StreamingMap::DestroyBlock(const MapCell &cell)
{
	const auto *block = dynamic_cast<const OrientedBlock *>(blockMap->GetBlockAt(cell).Get());
	const Ref<Object> shown = block && block->Centre_Alone ? block->Centre_Alone->currentObject : nullptr;
	const Ref<QuilletMapBoundObject> bound = shown ? shown->GetBelow<QuilletMapBoundObject>() : nullptr;
	if (!bound || bound->DestroyWhenStreaming())
		BlockUtilities::AddBlockToMap(*blockMap, nullptr, cell, {});
}

void StreamingMap::ShowBackground(const MapCell &cell)
{
	const StreamingMapNode *node = GetNodeAt(cell);
	if (!node || !node->backgroundEntry)
		return;
	const std::string &name = node->backgroundEntry->texture.Name();
	if (!blockMap->backgrounds.HasBackgroundEntryFor(name))
		blockMap->backgrounds.AddBackground(*node->backgroundEntry);
	blockMap->backgrounds.AddEntryToBackground({cell}, name);
}

void StreamingMap::OutputPrefabMap() const
{
	std::string text;
	for (int x = 0; x < width; x++) {
		for (int y = 0; y < height; y++) {
			const Ref<Block> prefab = GetBlockPrefabAt({x, y});
			text += (prefab ? prefab->GetObject().Name().substr(0, 1) : "N") + ",";
		}
		text += '\n';
	}
	LogInfo(text);
}
