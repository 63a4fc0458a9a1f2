// Measures the cost of a touch on a full board and in a long list. Target: a few microseconds for a ray through 4,000
// colliders, 300 of which have moved since the last one; far below 1 ms for a frame in which a list of 100 cells is
// dragged.

#include "engine/Camera.h"
#include "engine/input/Cast.h"
#include "engine/input/Collider.h"
#include "engine/input/Touches.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchCamera.h"
#include "support/Scene.h"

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

// A list of 100 cells with ten widgets each, of which four are seen.
static void MakeList()
{
	MakeScreen(R"(
	object List
		Panel
			clipSize = 600 360
		ScrollView
		object Grid
			Grid
				cell = 600 90
				columns = 1
)");
	std::string cell = "object Cell\n\tWidget\n\t\tsize = 600 80\n\tButton\n";
	for (int i = 0; i < 9; i++)
		cell += "\tobject Part\n\t\tLabel\n\t\t\ttext = \"Three flowers\"\n";
	const Ref<Object> source = ReadTemplates(cell, "cell.txt", nullptr).at(0);
	Object &grid = *FindObject("List/Grid");
	for (int i = 0; i < 100; i++)
		AddChild(grid, source);
	grid.Get<Grid>()->LayOut();
	FindObject("List")->Get<ScrollView>()->ResetPosition();
	World::SetInput(Input::HandOn);
}

static void TouchInAList(benchmark::State &state)
{
	MakeList();
	for (auto _ : state)
		if (!TouchCamera::Find({568, 400}).object)
			state.SkipWithError("missed");
	World::End();
}
BENCHMARK(TouchInAList)->Unit(benchmark::kMicrosecond);

static void DragAList(benchmark::State &state)
{
	MakeList();
	Input::Touch(TouchPhase::Began, {568, 400});
	float y = 0;
	for (auto _ : state) {
		y = y > 100 ? 0 : y + 15;
		Input::Touch(TouchPhase::Moved, {568, 400 + y});
		World::Frame(0.03f);
		Camera::CollectAll();
	}
	World::End();
}
BENCHMARK(DragAList)->Unit(benchmark::kMicrosecond);
