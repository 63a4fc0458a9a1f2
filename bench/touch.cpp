// What a touch costs on a full board. Wanted: a ray through 4,000 colliders, of which some hundred moved since the last
// one, in a few microseconds.

#include "engine/World.h"
#include "engine/input/Cast.h"
#include "engine/input/Collider.h"

#include <benchmark/benchmark.h>

static void CastOnABoard(benchmark::State &state)
{
	constexpr int width = 64;
	std::vector<Object *> blocks;
	for (int i = 0; i < 4000; i++) {
		Object &block = NewObject("block");
		block.SetLocalPosition({i % width, 0, i / width});
		block.Add<BoxCollider>();
		blocks.push_back(&block);
	}
	int hits = 0;
	for (auto _ : state) {
		for (int i = 0; i < state.range(0); i++)
			blocks[i * 7]->SetLocalPosition(blocks[i * 7]->LocalPosition());
		hits += CastRay({{20.2f, 20, 20.2f}, {0, -1, 0}}, AllLayers, 50).has_value();
	}
	if (hits == 0)
		state.SkipWithError("missed");
	World::End();
}
BENCHMARK(CastOnABoard)->Arg(0)->Arg(300)->Unit(benchmark::kMicrosecond);
