// Measures what it costs to draw a frame without a graphics card, at the window size for which the game is designed.

#include "engine/draw/DrawList.h"
#include "engine/draw/SoftwareCanvas.h"
#include "engine/draw/TextLayout.h"

#include <benchmark/benchmark.h>

#include <array>
#include <cmath>

namespace {

constexpr int Width = 1136, Height = 640, BoardSide = 45;

// Makes a picture of a round thing with transparent corners, as most elements are.
Texture Disc(const char *name, int size, Color color)
{
	std::vector<std::uint8_t> rgba;
	for (int y = 0; y < size; y++) {
		for (int x = 0; x < size; x++) {
			const float distance = std::hypot(x + 0.5f - size / 2.f, y + 0.5f - size / 2.f) / size;
			auto part = [&](float value) { return std::uint8_t(value * (255 - 300 * distance)); };
			const float alpha = std::clamp((0.45f - distance) * size, 0.f, 1.f);
			rgba.insert(rgba.end(), {part(color.r), part(color.g), part(color.b), std::uint8_t(alpha * 255)});
		}
	}
	return Texture::FromPixels(name, Pixels::FromRgba(size, size, rgba.data()));
}

// Adds the whole board, each cell with ground, shadow and element; `cellSize` is the size of a cell on the screen.
void AddBoard(DrawList &list, float cellSize)
{
	static const std::array<Texture, 3> textures = {
		Texture::FromPixels("ground", {128, 128, std::vector<std::uint32_t>(128 * 128, 0xFF60A040)}),
		Disc("shadow", 128, {0.1f, 0.1f, 0.1f, 1}), Disc("flower", 128, {0.9f, 0.4f, 0.6f, 1})};
	const Vec2 middle(Width / 2.f, Height / 2.f);
	for (int y = 0; y < BoardSide; y++) {
		for (int x = 0; x < BoardSide; x++) {
			const Placement at{
				middle + Vec2(x - BoardSide / 2.f, y - BoardSide / 2.f) * cellSize, {cellSize, 0}, {0, cellSize}};
			for (int layer = 0; layer < 3; layer++)
				list.Add({.sorting = layer, .distance = float(y)}, at, {0, 0, 1, 1}, textures[layer], {});
		}
	}
}

// Only collects what the components draw, without sorting and painting it.
void Collect(benchmark::State &state)
{
	DrawList list;
	for (auto _ : state) {
		list.Clear({Width, Height});
		AddBoard(list, 66.8f);
	}
}

void Board(benchmark::State &state)
{
	DrawList list;
	SoftwareCanvas canvas;
	int frame = 0;
	for (auto _ : state) {
		canvas.Begin(Width, Height, {});
		list.Clear({Width, Height});
		AddBoard(list, state.range(0) + 0.8f + frame++ % 2 * 0.1f); // a still board would not be painted again
		list.Paint(canvas);
		canvas.Finish();
	}
}

// A page full of text: 30 lines of 70 letters with an outline.
void Texts(benchmark::State &state)
{
	std::string line;
	while (line.size() < 70)
		line += "Combine three flowers! ";
	TextLayout layout;
	layout.Set(line, {.size = 20});
	DrawList list;
	SoftwareCanvas canvas;
	int frame = 0;
	for (auto _ : state) {
		frame++;
		canvas.Begin(Width, Height, {});
		list.Clear({Width, Height});
		for (int i = 0; i < 30; i++)
			list.Add({}, Placement{{10.f + frame % 2, Height - 20.f * i}}, layout, {}, {Outline::Eight});
		list.Paint(canvas);
		canvas.Finish();
	}
}

// A dozen large figures that nod, as people who talk do.
void Turned(benchmark::State &state)
{
	const Texture figure = Disc("figure", 256, {0.8f, 0.6f, 0.3f, 1});
	DrawList list;
	SoftwareCanvas canvas;
	int frame = 0;
	for (auto _ : state) {
		const float turn = 0.05f + frame++ % 2 * 0.01f, size = 200;
		const Vec2 right{std::cos(turn) * size, std::sin(turn) * size};
		canvas.Begin(Width, Height, {});
		list.Clear({Width, Height});
		for (int i = 0; i < 12; i++)
			list.Add({}, Placement{{i % 4 * 250 + 50, i / 4 * 200 + 5}, right, {-right.y, right.x}}, {0, 0, 1, 1},
				figure, {});
		list.Paint(canvas);
		canvas.Finish();
	}
}

BENCHMARK(Collect)->Unit(benchmark::kMillisecond);
BENCHMARK(Board)->ArgName("cell")->Arg(66)->Arg(49)->Arg(106)->Arg(14)->Unit(benchmark::kMillisecond);
BENCHMARK(Turned)->Unit(benchmark::kMillisecond);
BENCHMARK(Texts)->Unit(benchmark::kMillisecond);

}
