#pragma once

#include "kit/Entity.h"
#include "kit/StreamingMap.h"

// A hilly world with a player in it, seen from the side. Only the blocks around the player exist.
class StreamingWorld : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;
	void OnLate() override;

private:
	void BuildHills();
	void PlacePlayer();

	int mapWidth = 20, mapHeight = 20; // in cells
	int minStartingHeight = 1;         // rows that stay free above the hills
	int maxStartingHeight = 10;        // the row from which on everything is ground
	int drawRadius = 10;
	Ref<Block> blockPrefab;
	Material blockBackground;
	Ref<QuilletTileMapper::Entity> playerPrefab;
	int start_player_x = 0, start_player_y = 0;
	Ref<Object> view; // moves with the player

	Ref<StreamingMap> streamingMap;
	Ref<QuilletTileMapper::Entity> player;
	MapCell mLastCell;

	DESCRIBED(StreamingWorld, Component)
};

// Moves the focus over a streaming map, step by step and row by row.
class StreamingRunner : public Component {
protected:
	void OnStart() override;

private:
	void Step();

	Ref<StreamingMap> streamingMap;
	int drawRadius = 5;
	int runnerStep = 5;
	float updateRate = 0.2f; // seconds
	bool bypassQueue = false;
	MapCell mFocus;

	DESCRIBED(StreamingRunner, Component)
};
