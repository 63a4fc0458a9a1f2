#include "kit/StreamingWorld.h"

#include "engine/Noise.h"
#include "engine/Random.h"
#include "engine/World.h"

#include <algorithm>

DESCRIBE(StreamingWorld, mapWidth, mapHeight, minStartingHeight, maxStartingHeight, drawRadius, blockPrefab,
	blockBackground, playerPrefab, start_player_x, view)
DESCRIBE(StreamingRunner, streamingMap, drawRadius, runnerStep, updateRate, bypassQueue)

void StreamingWorld::OnStart()
{
	streamingMap = GetObject().GetOrAdd<StreamingMap>();
	streamingMap->GenerateMap(mapWidth, mapHeight, 1, {.mapName = "Map"}, {});
	BuildHills();
	PlacePlayer();
}

void StreamingWorld::BuildHills()
{
	const auto background = std::make_shared<const Material>(blockBackground);
	const float way = RandomFloat(0, 1);
	for (int x = 0; x < mapWidth; x++) {
		const float hill = PerlinNoise({float(x) / maxStartingHeight, way});
		const int top = std::max({int(hill * maxStartingHeight), minStartingHeight, 1});
		for (int y = top; y < mapHeight; y++) {
			const int variant = y < maxStartingHeight ? -1 : 0;
			streamingMap->SetBlockNodeAt(std::make_unique<StreamingMapNode>(blockPrefab, variant, background), {x, y});
		}
		if (x == start_player_x)
			start_player_y = top - 1;
	}
}

void StreamingWorld::PlacePlayer()
{
	mLastCell = {start_player_x, start_player_y};
	streamingMap->DrawMap(mLastCell, drawRadius, true);
	if (!playerPrefab)
		return;
	BlockMap &map = *streamingMap->GetMap();
	const Ref<Object> object = Copy(Ref<Object>(playerPrefab->GetObject()));
	object->SetParent(map.GetObject());
	object->SetLocalPosition(map.GetMathematicalPosition(mLastCell));
	object->SetActive(true);
	player = object->Get<QuilletTileMapper::Entity>();
	player->InitializeEntity(map);
}

void StreamingWorld::OnFrame()
{
	if (!player || player->Cell() == mLastCell)
		return;
	mLastCell = player->Cell();
	streamingMap->DrawMap(mLastCell, drawRadius, false);
}

void StreamingWorld::OnLate()
{
	if (player && view)
		view->SetPosition(player->GetObject().Position());
}

void StreamingRunner::OnStart()
{
	CallEvery<&StreamingRunner::Step>(updateRate, updateRate);
}

void StreamingRunner::Step()
{
	mFocus.x += runnerStep;
	if (mFocus.x >= streamingMap->Width()) {
		mFocus.x = 0;
		mFocus.y += runnerStep;
	}
	if (mFocus.y >= streamingMap->Height()) {
		mFocus.y = 0;
		mFocus.depth += runnerStep;
	}
	if (mFocus.depth >= streamingMap->Depth())
		mFocus.depth = 0;
	streamingMap->DrawMap(mFocus, drawRadius, bypassQueue);
}
