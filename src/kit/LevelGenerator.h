#pragma once

#include "kit/BlockUtilities.h"

#include <vector>

// The base of all level builders: how large the level is, and what it is made of.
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

// Builds a level when it starts, from a plan that each derived class draws in its own way.
class LevelGenerator : public LevelBuilder {
public:
	void ConstructLevel();

protected:
	void OnStart() override { ConstructLevel(); }
	// Returns, column by column, whether each cell is filled.
	virtual std::vector<std::vector<bool>> GetLevelMap(int width, int height) = 0;

private:
	bool useEmptyBlocks = false; // whether cells that are not filled get placeholders

	DESCRIBED(LevelGenerator, LevelBuilder)
};

// A level of random hills, seen from the side.
class PerlinGenerator : public LevelGenerator {
protected:
	std::vector<std::vector<bool>> GetLevelMap(int width, int height) override;

	DESCRIBED(PerlinGenerator, LevelGenerator)
};

// A demonstration: a full map in which random blocks appear and disappear.
class Runtime_Demo : public LevelBuilder {
protected:
	void OnCreated() override;

private:
	void RandomlyModifyMap();

	float modificationRate = 0.5f; // seconds from one change to the next

	DESCRIBED(Runtime_Demo, LevelBuilder)
};
