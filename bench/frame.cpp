// Measures what the frame loop and the event lists cost by themselves, without drawing. Target: a frame of 8,000
// objects with 2,000 frame callbacks under 0.1 ms; a raise to 2,000 handlers at most three times the plain loop;
// subscribing, and finding a child, as fast in a long list as in a short one.

#include "engine/Handler.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"

#include <benchmark/benchmark.h>

#include <functional>

class BenchRunner : public Component {
public:
	long frames = 0;

protected:
	void OnFrame() override { frames++; }

	DESCRIBED(BenchRunner, Component)
};
DESCRIBE(BenchRunner)

class BenchListener : public Component {
public:
	long heard = 0;
	void Hear(int value) { heard += value; }

	DESCRIBED(BenchListener, Component)
};
DESCRIBE(BenchListener)

static void Frame(benchmark::State &state)
{
	for (int i = 0; i < 8000; i++) {
		Object &object = NewObject("object");
		if (i % 4 == 0)
			object.Add<BenchRunner>();
	}
	World::Frame(0.03f);
	for (auto _ : state)
		World::Frame(0.03f);
	World::End();
}
BENCHMARK(Frame)->Unit(benchmark::kMicrosecond);

// On a full board every element grows and shrinks a little, all the time.
static void Tweens(benchmark::State &state)
{
	for (int i = 0; i < 2000; i++) {
		Object &object = NewObject("object");
		object.Add<MeshRenderer>();
		object.Add<ScaleTween>().style = TweenStyle::BackAndForth;
		object.Add<AlphaTween>().style = TweenStyle::BackAndForth;
	}
	World::Frame(0.03f);
	for (auto _ : state)
		World::Frame(0.03f);
	World::End();
}
BENCHMARK(Tweens)->Unit(benchmark::kMicrosecond);

static void PlainLoop(benchmark::State &state)
{
	std::vector<std::function<void(int)>> functions;
	long heard = 0;
	for (int i = 0; i < 2000; i++)
		functions.push_back([&heard](int value) { heard += value; });
	for (auto _ : state)
		for (const auto &function : functions)
			function(1);
	benchmark::DoNotOptimize(heard);
}
BENCHMARK(PlainLoop)->Unit(benchmark::kMicrosecond);

static void Raise(benchmark::State &state)
{
	Multicast<int> event;
	for (int i = 0; i < 2000; i++)
		event.Add(Bind<&BenchListener::Hear>(&NewObject("object").Add<BenchListener>()));
	for (auto _ : state)
		event.Raise(1);
	World::End();
}
BENCHMARK(Raise)->Unit(benchmark::kMicrosecond);

static void SubscribeAndUnsubscribe(benchmark::State &state)
{
	Multicast<int> event;
	for (int i = 0; i < state.range(0); i++)
		event.Add(Bind<&BenchListener::Hear>(&NewObject("object").Add<BenchListener>()));
	auto &one = NewObject("one").Add<BenchListener>();
	for (auto _ : state) {
		event.Add(Bind<&BenchListener::Hear>(&one));
		event.Remove(Bind<&BenchListener::Hear>(&one));
	}
	World::End();
}
BENCHMARK(SubscribeAndUnsubscribe)->Arg(20)->Arg(2000)->Arg(20000);

static void FindChild(benchmark::State &state)
{
	Object &parent = NewObject("parent");
	for (int i = 0; i < state.range(0); i++)
		NewObject(std::to_string(i)).SetParent(parent);
	std::string name = std::to_string(state.range(0) / 2);
	for (auto _ : state)
		benchmark::DoNotOptimize(parent.Find(name));
	World::End();
}
BENCHMARK(FindChild)->Arg(20)->Arg(2000)->Arg(20000);
