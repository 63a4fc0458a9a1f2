// Measures the cost of raising an event. A tap on a full board is handled by a few thousand elements. When 200 coins
// are collected at once, each of them raises the event that the gold has grown, and all prices of the markets handle
// it, even those in closed windows. Target: far below 1 ms.

#include "core/GlobalEventManager.h"
#include "engine/World.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "ui/PriceFigure.h"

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

static void CollectCoins(benchmark::State &state)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	counters.Set(eP_Gold, 0);
	for (int price = 0; price < 60; price++)
		PriceFigure::Of(NewObject("price").Add<Label>())
			.Show({{.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Gold, .iVal = price * 1000}});
	for (auto _ : state)
		for (int coin = 0; coin < 200; coin++)
			counters.Add(eP_Gold, 1);
	if (counters.Get(eP_Gold) == 0)
		state.SkipWithError("nothing was gained");
	World::End();
}
BENCHMARK(CollectCoins)->Unit(benchmark::kMicrosecond);
