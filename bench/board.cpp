// Measures what it costs to play on a full home board, to load it, and to paint it without a graphics card. All 2,025
// cells are taken, 200 of them by equal flowers that lie together, and 30 workers gather from the bushes among them.
// Target: a frame under 1 ms, even with much in the air; painting under 10 ms while the view moves, under a fifth of
// that at rest, and always under 16 ms on the largest screens; under 1 ms when a carried flower of the group comes over
// another cell; the combine under 5 ms.

#include "board/BlockDragging.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "core/GameData.h"
#include "elements/FlyingBlock.h"
#include "elements/FreeLayer.h"
#include "elements/TuvoLayer.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/draw/SoftwareCanvas.h"
#include "engine/draw/Window.h"
#include "garden/LayerText.h"
#include "garden/rules/CombineHint.h"
#include "garden/rules/ElementId.h"
#include "login/GameRes.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_board.h"
#include "records/gs_message.h"
#include "tilemap/CameraHandler.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <cmath>
#include <ctime>

namespace {
constexpr int Side = 45;
constexpr Area flowers{{12, 18}, 20, 10};

std::string FullBoard()
{
	LayerGrid layer{Side, Side, std::vector<int>(Side * Side)};
	for (Cell cell; cell.y < Side; cell.y++)
		for (cell.x = 0; cell.x < Side; cell.x++)
			layer.At(cell.x, cell.y) = flowers.Contains(cell)       ? 601
									   : cell.x % 5 == 0            ? 811
									   : (cell.x + cell.y) % 2 == 0 ? 625
																	: 605;
	return PackLayer(layer);
}

// The home board with the game's data, as the server has sent it.
class Game {
public:
	Game()
	{
		ThisDevice().SetScreenSize(Window::DesignSize);
		ConnectGameData();
		bool isOpen = false;
		AssetBundleMgr::InitlizeAssetBundle(AssetBundleInitFinish([&](bool, const std::string &) { isOpen = true; }),
			AssetBundleProgress([](const DownLoadProgress &) {}));
		while (!isOpen)
			Frame();
		GameRes::Init();
		TileMapEditorManager::LoadSceneSync(eMM_MainGame);
		Pass(3);
		SendMap();
		Pass(60);
		for (int i = 0; i < 30; i++)
			TuvoLayer::GetInstance().CreateElementTuvo(701, Vec3(i + 7, 0, i % 6 * 8));
	}
	~Game() { World::End(); }

	void SendMap()
	{
		static const std::string elements = FullBoard();
		static const std::string empty = PackLayer({Side, Side, std::vector<int>(Side * Side)});
		GSProto::SCMessage message{.iCmd = GSProto::CMD_QUERY_PLAYER_DIY_MAP};
		auto &answer = message.scQueryPlayerDIYMap.Make();
		answer.iGameRule = 1000;
		for (const std::string &layer : {empty, elements, empty})
			answer.lstPlayerMap.push_back(GSProto::stPlayerDIYMap{.strMap = layer});
		PBNetworkWrapper::mRecvEvent.Raise(message);
	}

	static void Frame() { World::Frame(1 / 30.f); }
	static void Pass(int frames)
	{
		for (int i = 0; i < frames; i++)
			Frame();
	}
	static Vec2 PlaceOf(Cell cell)
	{
		const TileMapEditorManager &manager = *TileMapEditorManager::instance;
		return Vec2(manager.EditCamera()->WorldToScreen(TileMapEdit::GetTilePos(manager.GetBoard()->GetLand(), cell)));
	}
	static BlockDragging &Hand() { return *TileMapEditorManager::instance->GetObject().Get<BlockDragging>(); }

private:
	const LogListener mSilence{[](LogLevel, std::string_view) {}};
};

void AFrame(benchmark::State &state)
{
	Game game;
	game.Pass(900); // until some workers gather, some carry, and some walk about
	for (auto _ : state)
		game.Frame();
}
BENCHMARK(AFrame)->Unit(benchmark::kMicrosecond);

// A frame with ten drops and ten elements in the air.
void AFrameWithFlights(benchmark::State &state)
{
	Game game;
	const TileMapEdit &elements = *TileMapEditorManager::instance->Elements();
	const Ref<Object> target = elements.GetBlock({30, 30});
	for (int i = 0; i < 10; i++) {
		FlyingBlock::CreateFlyBlock(*elements.GetBlock({i + 1, 1}), *target, 1e6f);
		FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, Vec3(i, 0, i), elementId::WaterDrop);
	}
	game.Pass(900);
	if (FreeLayer::GetInstance().GetObject().GetAllBelow<FlyingBlock>().size() != 10)
		return state.SkipWithError("they have landed");
	for (auto _ : state)
		game.Frame();
}
BENCHMARK(AFrameWithFlights)->Unit(benchmark::kMicrosecond);

// At rest the canvas paints only where something stirs, a moved view is painted as a whole. Both are measured in turn,
// so that their ratio holds on a busy machine, too.
void Paint(benchmark::State &state)
{
	Game game;
	const Vec2 size = state.range(0) ? Vec2(3840, 2160) : Window::DesignSize;
	ThisDevice().SetScreenSize(size);
	game.Pass(300);
	SoftwareCanvas still, moving;
	still.isPatient = moving.isPatient = true;
	struct Cost {
		double seconds = 0, work = 0; // `work` is the processor time of all threads
	};
	auto addTo = [&size](Cost &cost, SoftwareCanvas &canvas) {
		Camera::CollectAll();
		const auto start = std::chrono::steady_clock::now();
		const std::clock_t startOfWork = std::clock();
		canvas.Begin(int(size.x), int(size.y), {});
		Camera::PaintAll(canvas);
		canvas.Finish();
		canvas.TakeChanged();
		cost.seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
		cost.work += double(std::clock() - startOfWork) / CLOCKS_PER_SEC;
	};
	Object &view = TileMapEditorManager::instance->EditCamera()->GetObject();
	if (state.range(0)) // from as far as the player can look, with most of the board in view
		view.Get<CameraHandler>()->ZoomCamera(-100, 1, size / 2.f);
	const Vec3 place = view.Position();
	float way = 0;
	Cost atRest, onTheMove;
	auto paint = [&] {
		game.Frame();
		view.SetPosition(place);
		addTo(atRest, still);
		view.SetPosition(place + Vec3(std::sin(way += 0.1f), 0, 0));
		addTo(onTheMove, moving);
	};
	for (int i = 0; i < 70; i++)
		paint(); // from then on, the pictures are unpacked and the ground is known
	atRest = onTheMove = {};
	for (auto _ : state)
		paint();
	auto say = [&state](const char *name, double seconds) {
		state.counters[name] = benchmark::Counter(seconds * 1000, benchmark::Counter::kAvgIterations);
	};
	say("rest_ms", atRest.seconds);
	say("rest_work_ms", atRest.work);
	say("move_ms", onTheMove.seconds);
	say("move_work_ms", onTheMove.work);
}
BENCHMARK(Paint)->ArgName("4k")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(300);

void LoadTheMap(benchmark::State &state)
{
	Game game;
	for (auto _ : state) {
		game.SendMap();
		game.Pass(5);
	}
}
BENCHMARK(LoadTheMap)->Unit(benchmark::kMillisecond);

// Each step brings the carried flower over another cell of the group.
void EnterACell(benchmark::State &state)
{
	Game game;
	const Board &board = *TileMapEditorManager::instance->GetBoard();
	game.Hand().PickUp(board.At(flowers.anchor), game.PlaceOf(flowers.anchor));
	const Cell near[] = {{20, 22}, {21, 22}};
	int step = 0;
	for (auto _ : state) {
		game.Hand().MoveTo(game.PlaceOf(near[++step % 2]));
		game.Frame();
	}
}
BENCHMARK(EnterACell)->Unit(benchmark::kMicrosecond);

// The search that helps a player who does not know how to go on: for any combine, or for the way to five at once.
void FindAMove(benchmark::State &state)
{
	Game game;
	const Board &board = *TileMapEditorManager::instance->GetBoard();
	const Cell middle{Side / 2, Side / 2};
	for (auto _ : state)
		benchmark::DoNotOptimize(
			state.range(0) ? FindGathering(board, state.range(0), middle) : FindMoveTowards(board, 0, middle));
}
BENCHMARK(FindAMove)->ArgName("together")->Arg(0)->Arg(5)->Unit(benchmark::kMillisecond);

// The last frame of a combine, in which the group becomes better elements.
void CombineAll(benchmark::State &state)
{
	for (auto _ : state) {
		Game game;
		const Board &board = *TileMapEditorManager::instance->GetBoard();
		game.Hand().PickUp(board.At(flowers.anchor), game.PlaceOf(flowers.anchor));
		game.Frame();
		game.Hand().MoveTo(game.PlaceOf({20, 22}));
		game.Hand().QuitDragState(true);
		if (!board.IsCombining())
			return state.SkipWithError("nothing combines");
		std::chrono::duration<double> last{};
		while (board.IsCombining()) {
			const auto start = std::chrono::steady_clock::now();
			game.Frame();
			last = std::chrono::steady_clock::now() - start;
		}
		state.SetIterationTime(last.count());
	}
}
BENCHMARK(CombineAll)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
}
