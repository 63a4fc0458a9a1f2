// What telling of an event costs. A tap on a full board is heard by some thousand elements. Wanted: far below 1 ms.

#include "core/GlobalEventManager.h"
#include "engine/World.h"

#include <benchmark/benchmark.h>

struct TappedElement : Referable {
	void OnTap(const Ref<Object> &block) { taps += bool(block); }
	int taps = 0;
};

static void TellABoard(benchmark::State &state)
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	std::vector<TappedElement> elements(4000);
	for (TappedElement &element : elements)
		events.SubscribeEvent(EVENT_MAP_CLICK_BLOCK, Bind<&TappedElement::OnTap>(&element));
	for (auto _ : state)
		events.SetEvent(EVENT_MAP_CLICK_BLOCK, events.GetObject());
	if (elements.back().taps == 0)
		state.SkipWithError("missed");
	World::End();
}
BENCHMARK(TellABoard)->Unit(benchmark::kMicrosecond);
