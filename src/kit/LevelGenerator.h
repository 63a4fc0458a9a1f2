#pragma once

#include "kit/BlockUtilities.h"

#include <vector>

// What all builders of levels have in common: how large the level is, and what it is made of.
class LevelBuilder : public Component {
public:
	Ref<BlockMap> createdMap;

protected:
	void CreateMap();
	void Place(const MapCell &cell, const BlockUtilities::Placing &placing);

	std::string mapName = "Demo Level";
	Vec3 tileSize{1};
	int chunkWidth = 5, chunkHeight = 5;
	GrowthAxis growthAxis = GrowthAxis::Up;
	int levelWidth = 10, levelHeight = 10, levelDepth = 1; // in cells
	Ref<Block> blockPrefab;
	bool randomiseInitialMap = false;

	DESCRIBED(LevelBuilder, Component)
};

// Builds a level when it starts, from a plan that each kind draws in its own way.
class LevelGenerator : public LevelBuilder {
public:
	void ConstructLevel();

protected:
	void OnStart() override { ConstructLevel(); }
	// Column by column, whether the cell is filled.
	virtual std::vector<std::vector<bool>> GetLevelMap(int width, int height) = 0;

private:
	bool useEmptyBlocks = false; // in what is not filled

	DESCRIBED(LevelGenerator, LevelBuilder)
};

// Hills, seen from the side. They are different each time.
class PerlinGenerator : public LevelGenerator {
protected:
	std::vector<std::vector<bool>> GetLevelMap(int width, int height) override;

	DESCRIBED(PerlinGenerator, LevelGenerator)
};

// A full map in which one block after the other comes or goes.
class Runtime_Demo : public LevelBuilder {
protected:
	void OnCreated() override;

private:
	void RandomlyModifyMap();

	float modificationRate = 0.5f; // seconds

	DESCRIBED(Runtime_Demo, LevelBuilder)
};
