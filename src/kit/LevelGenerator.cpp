#include "kit/LevelGenerator.h"

#include "engine/Noise.h"
#include "engine/Random.h"

#include <algorithm>

DESCRIBE(LevelBuilder, mapName, tileSize, chunkWidth, chunkHeight, growthAxis, levelWidth, levelHeight, levelDepth,
	blockPrefab, randomiseInitialMap)
DESCRIBE(LevelGenerator, useEmptyBlocks)
DESCRIBE(PerlinGenerator)
DESCRIBE(Runtime_Demo, modificationRate)

void LevelBuilder::CreateMap()
{
	createdMap = BlockUtilities::CreateBlockMap({mapName, tileSize, chunkWidth, chunkHeight, growthAxis});
	createdMap->GetObject().SetParent(GetObject());
}

void LevelBuilder::Place(const MapCell &cell, const BlockUtilities::Placing &placing)
{
	BlockUtilities::AddBlockToMap(*createdMap, BlockUtilities::CopyBlock(*createdMap, blockPrefab), cell, placing);
}

void LevelGenerator::ConstructLevel()
{
	const std::vector<std::vector<bool>> plan = GetLevelMap(levelWidth, levelHeight);
	CreateMap();
	for (int x = 0; x < levelWidth; x++)
		for (int y = 0; y < levelHeight; y++) {
			if (plan[x][y])
				Place({x, y}, {.refreshUponAddition = false});
			else if (useEmptyBlocks)
				BlockUtilities::AddBlockToMap(
					*createdMap, nullptr, {x, y}, {.refreshUponAddition = false, .addEmptyWhenNull = true});
		}
	BlockUtilities::RefreshMap(*createdMap, randomiseInitialMap);
}

// In each column, the ground begins below the noise curve and goes down to the last row.
std::vector<std::vector<bool>> PerlinGenerator::GetLevelMap(int width, int height)
{
	std::vector<std::vector<bool>> plan(width, std::vector<bool>(height));
	const float way = RandomFloat(0, 1);
	for (int x = 0; x < width; x++) {
		const int top = int(PerlinNoise({float(x) / height, way}) * height - 2);
		std::fill(plan[x].begin() + std::clamp(top + 1, 0, height), plan[x].end(), true);
	}
	return plan;
}

void Runtime_Demo::OnCreated()
{
	CreateMap();
	for (int x = 0; x < levelWidth; x++)
		for (int y = 0; y < levelHeight; y++)
			for (int depth = 0; depth < levelDepth; depth++)
				Place({x, y, depth}, {.refreshUponAddition = false, .addEmptyWhenNull = true});
	BlockUtilities::RefreshMap(*createdMap, randomiseInitialMap);
	CallEvery<&Runtime_Demo::RandomlyModifyMap>(modificationRate, modificationRate);
}

void Runtime_Demo::RandomlyModifyMap()
{
	const MapCell cell{RandomInt(0, createdMap->GetMapWidth()), RandomInt(0, createdMap->GetMapHeight()),
		RandomInt(createdMap->mapLowerDepth, createdMap->mapUpperDepth)};
	if (RandomInt(0, 2))
		BlockUtilities::RemoveBlockFromMap(*createdMap, cell, true);
	else
		Place(cell, {.randomise = true, .addEmptyWhenNull = true});
}
