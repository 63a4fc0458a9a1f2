#include "packer/Plants.h"

#include <algorithm>
#include <cmath>

namespace packer {

namespace {
const Pixel rose = HexColor("#ffc9d638").value(), shade = HexColor("#33508a36").value();
}

void Gardener::Fill(const Shape &shape, Pixel top, Pixel bottom, float blur)
{
	mPicture.Draw(shape.Scaled(mScale), {.top = top, .bottom = bottom, .blur = blur * mScale});
}

void Gardener::Lobes(const Area &area, const Greens &greens, bool isBush)
{
	// Where the lobes lie in the area and how wide they are, as parts of half its size.
	struct Part {
		float x, y, radius;
	};
	static const std::vector<Part> crown = {{-0.6f, 0.3f, 0.4f}, {0.6f, 0.3f, 0.4f}, {-0.38f, -0.28f, 0.42f},
									   {0.38f, -0.28f, 0.42f}, {0, 0.22f, 0.52f}, {0, -0.5f, 0.4f}, {0, 0.5f, 0.4f}},
								   bush = {{-0.47f, 0.14f, 0.52f}, {0.47f, 0.14f, 0.52f}, {0, -0.33f, 0.58f},
									   {0, 0.3f, 0.64f}};
	const float middleX = area.MiddleX(), middleY = area.MiddleY();
	const float wide = area.right - middleX, high = area.bottom - middleY;
	std::vector<Lobe> lobes;
	for (const Part &part : isBush ? bush : crown)
		lobes.push_back({middleX + part.x * wide, middleY + part.y * high,
			part.radius * wide * mDice.Between(0.97f, 1.04f), part.radius * high * (isBush ? 1.1f : 1.2f)});
	for (const Lobe &lobe : lobes)
		Fill(Oval(lobe.x, lobe.y, lobe.wide, lobe.high), greens.dark);

	const float size = 3 + 0.052f * wide;
	std::vector<Leaf> leaves;
	for (const Lobe &lobe : lobes) {
		const int count = int(3.4f * lobe.wide * lobe.high / (size * size));
		for (int i = 0; i < count; i++) {
			const float angle = mDice.Part() * circle, out = std::sqrt(mDice.Part());
			const float right = std::cos(angle) * out, down = std::sin(angle) * out; // in the lobe
			const float x = lobe.x + right * lobe.wide, y = lobe.y + down * lobe.high;
			const float inCrown = -(x - middleX) / wide * 0.4f - (y - middleY) / high * 0.55f;
			const float light = inCrown - (right * 0.45f + down * 0.75f) * 0.75f + mDice.Between(-0.25f, 0.25f);
			leaves.push_back({0.52f + light * 0.5f, x, y});
		}
	}
	DrawLeaves(std::move(leaves), size, greens);
}

void Gardener::Vine(const std::vector<float> &points, float width, const Greens &greens)
{
	const float size = 2.5f + 0.16f * width;
	std::vector<Leaf> leaves;
	for (std::size_t i = 2; i < points.size(); i += 2) {
		const float fromX = points[i - 2], fromY = points[i - 1], toX = points[i], toY = points[i + 1];
		const int count = int(Length(toX - fromX, toY - fromY) * width / (size * size) * 1.2f) + 1;
		for (int k = 0; k < count; k++) {
			const float way = mDice.Part(), right = mDice.Between(-0.5f, 0.5f), down = mDice.Between(-0.5f, 0.5f);
			const float light = 0.5f - right * 0.5f - down * 0.7f + mDice.Between(-0.2f, 0.2f);
			leaves.push_back(
				{light, fromX + (toX - fromX) * way + right * width, fromY + (toY - fromY) * way + down * width});
		}
	}
	DrawLeaves(std::move(leaves), size, greens);
}

// Draws leaves, the dark ones first.
void Gardener::DrawLeaves(std::vector<Leaf> leaves, float size, const Greens &greens)
{
	std::ranges::sort(leaves, {}, &Leaf::light);
	for (const Leaf &leaf : leaves) {
		const float light = std::clamp(leaf.light, 0.0f, 1.0f) * 2;
		const Pixel color =
			light < 1 ? Mix(greens.dark, greens.middle, light) : Mix(greens.middle, greens.light, light - 1);
		const Shape shape = Oval(leaf.x, leaf.y, size * mDice.Between(0.8f, 1.2f), size * mDice.Between(0.5f, 0.74f));
		Fill(shape.Turned(mDice.Between(-70, 70)), color);
	}
}

void Gardener::Blades(float x, float foot, float width, float height, const std::vector<Pixel> &colors)
{
	const int count = std::max(3, int(std::lround(width / 7)));
	const float stroke = 1.8f + 0.045f * width;
	struct Blade {
		float out; // -1 leans fully to the left
		Pixel color;
	};
	std::vector<Blade> blades;
	for (int i = 0; i < count; i++)
		blades.push_back({(i + 0.5f) / count * 2 - 1, mDice.OneOf(colors)});
	// The upright ones in the middle stand before those that lean.
	std::ranges::stable_sort(blades, std::greater(), [](const Blade &blade) { return std::abs(blade.out); });
	for (const Blade &blade : blades) {
		const float from = x + blade.out * width * 0.175f, to = x + blade.out * width / 2;
		const float top = foot - height * (1 - 0.45f * std::abs(blade.out)) * mDice.Between(0.8f, 1.1f);
		const std::vector<float> points = {from, foot, from * 0.6f + to * 0.4f, foot + (top - foot) * 0.6f, to, top};
		Fill(Stroke(Smooth(points, false), stroke * mDice.Between(0.8f, 1.1f)), blade.color);
	}
}

void Gardener::Fronds(float x, float y, float length, float spread, const Greens &greens)
{
	const int count = std::max(5, int(std::lround(spread / 32)));
	const float drop = spread < 360 ? std::max(0.1f, (spread - 120) / 425) : 0.1f; // upright fronds hang less
	std::vector<float> angles;
	for (int i = 0; i < count; i++)
		angles.push_back(((i + 0.5f) / count - 0.5f) * spread + mDice.Between(-5, 5));
	// The upper ones lie behind.
	std::ranges::sort(angles, {}, [](float angle) { return std::abs(angle); });
	for (const float angle : angles)
		Frond(x, y, length * mDice.Between(0.9f, 1.06f), angle / 360 * circle, drop, greens);
	Fill(Oval(x, y, length * 0.07f, length * 0.07f), greens.light);
}

// A frond grows out of a point and bends down by its weight. The half towards the light is brighter.
void Gardener::Frond(float x, float y, float length, float angle, float drop, const Greens &greens)
{
	constexpr int teeth = 9;
	struct Point {
		float x, y;
	};
	auto spine = [&](float way) {
		return Point{
			x + std::sin(angle) * length * way, y - std::cos(angle) * length * way + drop * length * way * way};
	};
	std::vector<float> rib;
	for (int i = 0; i <= teeth; i++) {
		const Point point = spine(float(i) / teeth);
		rib.insert(rib.end(), {point.x, point.y});
	}
	for (const float side : {1.0f, -1.0f}) {
		std::vector<float> half = rib;
		float facing = 0;
		for (int i = teeth; i > 0; i--) {
			const float way = float(i) / teeth;
			const Point root = spine(way - 0.5f / teeth), ahead = spine(way + 0.6f / teeth),
						behind = spine(way - 1.0f / teeth);
			const float right = ahead.x - behind.x, down = ahead.y - behind.y, far = Length(right, down);
			const float wide = length * 0.24f * std::sin(std::pow(way, 0.6f) * circle / 2 * 0.94f) * side;
			const Point out{-down / far * wide, right / far * wide};
			facing -= out.x * 0.5f + out.y;
			half.insert(half.end(), {ahead.x + out.x, ahead.y + out.y, root.x + out.x * 0.55f, root.y + out.y * 0.55f});
		}
		if (facing > 0)
			Fill(Polygon(std::move(half)), greens.light, greens.middle);
		else
			Fill(Polygon(std::move(half)), greens.middle, greens.dark);
	}
	const Pixel light = Mix(greens.light, {1, 1, 1, 1}, 0.3f) * 0.7f;
	Fill(Stroke(std::move(rib), length * 0.035f), light);
}

void Gardener::Blossom(float x, float y, float radius, Pixel petals, Pixel eye)
{
	constexpr int count = 5;
	const Pixel light = Mix(petals, {1, 1, 1, 1}, 0.25f);
	const float start = mDice.Part() * circle;
	for (int i = 0; i < count; i++) {
		const float angle = start + circle * i / count;
		Fill(Oval(x + std::cos(angle) * radius * 0.62f, y + std::sin(angle) * radius * 0.55f, radius * 0.52f,
				 radius * 0.46f),
			light, petals);
	}
	Fill(Oval(x, y, radius * 0.36f, radius * 0.33f), eye);
}

void Gardener::Cloud(float x, float y, float width, CloudForm form, const CloudColors &colors)
{
	// For a cloud 256 wide: how many lobes it has, how far they lie from its middle, and how large they and its core
	// are.
	struct Outline {
		int count;
		float wide, high, smallest, largest, core;
	};
	constexpr Outline outlines[] = {
		{9, 70, 32, 34, 46, 58}, {7, 48, 44, 40, 54, 60}, {5, 56, 36, 46, 60, 62}, {11, 62, 46, 26, 42, 68}};
	const Outline &outline = outlines[int(form)];
	const float unit = width / 256, start = mDice.Part() * circle;

	std::vector<Lobe> lobes = {{x, y, outline.core, 0}};
	for (int i = 0; i < outline.count; i++) {
		const float angle = start + circle * i / outline.count;
		const float radius = mDice.Between(outline.smallest, outline.largest);
		const float right = std::cos(angle) * outline.wide * mDice.Between(0.92f, 1.1f);
		const float down = std::sin(angle) * outline.high * mDice.Between(0.9f, 1.1f);
		lobes.push_back({x + std::clamp(right, radius - 120, 120 - radius) * unit, y + down * unit, radius, 0});
	}
	std::ranges::sort(lobes, {}, &Lobe::y);
	for (const Lobe &lobe : lobes) {
		const float radius = lobe.wide * unit;
		Fill(Oval(lobe.x, lobe.y, radius, radius * 0.9f), colors.top, colors.bottom);
	}
	// Each lobe is white at its top and melts into the body below.
	for (const Lobe &lobe : lobes) {
		const float radius = lobe.wide * unit;
		Fill(Oval(lobe.x - radius * 0.07f, lobe.y - radius * 0.1f, radius * 0.88f, radius * 0.78f), colors.white,
			colors.white * 0, radius * 0.2f);
	}
	for (const Lobe &lobe : lobes) {
		const float radius = lobe.wide * unit;
		if (lobe.y < y + 30 * unit)
			Fill(Oval(lobe.x - radius * 0.22f, lobe.y - radius * 0.36f, radius * 0.46f, radius * 0.34f),
				colors.shine * 0.85f, colors.shine * 0.85f, radius * 0.24f);
	}
	// A touch of pink in the folds, and the shadow on the land.
	Fill(Oval(x + mDice.Between(-30, 30) * unit, y + 36 * unit, 56 * unit, 20 * unit), rose, rose, 22 * unit);
	Picture below(mPicture.Width(), mPicture.Height());
	below.Draw(Oval(x + 10 * unit, y + 44 * unit, 92 * unit, 58 * unit).Scaled(mScale),
		{.top = shade, .bottom = shade, .blur = 26 * unit * mScale});
	mPicture.PutUnder(below);
}

}
