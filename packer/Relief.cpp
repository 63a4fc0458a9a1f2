#include "packer/Relief.h"

#include "packer/Light.h"

#include <algorithm>
#include <cmath>

namespace packer {

namespace {
const Direction light = Direction{-0.5f, -0.7f, 0.9f}.Whole();
const Direction mirror = Direction{light.x, light.y, light.z + 1}.Whole();
constexpr float shineFocus = 40;

// Heights of a body, in pixels, with a border around the picture in which it falls to the ground.
struct Body {
	int width, height, border;
	std::vector<float> heights;

	Body(const Picture &picture, float size);
	Direction SurfaceAt(int x, int y) const
	{
		const float *here = &heights[std::size_t(y + border) * width + x + border];
		return Direction{(here[-1] - here[1]) / 2, (here[-width] - here[width]) / 2, 1}.Whole();
	}
};

Body::Body(const Picture &picture, float size) : border(int(size * 0.12f) + 2)
{
	width = picture.Width() + 2 * border;
	height = picture.Height() + 2 * border;
	heights.resize(std::size_t(width) * height);
	std::vector<float> cover(heights.size()), brightness(heights.size(), 0.5f);
	for (int y = 0; y < picture.Height(); y++) {
		for (int x = 0; x < picture.Width(); x++) {
			const Pixel &pixel = picture.At(x, y);
			const std::size_t i = std::size_t(y + border) * width + x + border;
			cover[i] = pixel.a;
			if (pixel.a > 0.01f)
				brightness[i] = (0.3f * pixel.r + 0.6f * pixel.g + 0.1f * pixel.b) / pixel.a;
		}
	}
	for (const float part : {0.03f, 0.07f, 0.14f}) {
		std::vector<float> soft = cover;
		Blur(soft, width, height, part * size);
		for (std::size_t i = 0; i < soft.size(); i++) {
			const float out = 1 - std::clamp((soft[i] - 0.42f) / 0.58f, 0.0f, 1.0f);
			heights[i] += std::sqrt(1 - out * out) * part * size * 0.72f;
		}
	}
	// Light parts stand out a little, so that wings, windows and leaves get edges of their own.
	Blur(brightness, width, height, size * 0.014f);
	for (std::size_t i = 0; i < heights.size(); i++)
		heights[i] += brightness[i] * size * 0.032f;
	Blur(heights, width, height, size * 0.016f);
}

Pixel LitBody(const Pixel &flat, Direction surface)
{
	const float brightness = surface * light / light.z; // 1 where it is flat
	const float dark = std::clamp(1 - brightness, 0.0f, 1.3f), bright = std::max(0.0f, brightness - 1);
	// Dark parts turn violet and never black; from below, the meadow reflects a little light.
	const float cold = 0.4f * dark / (1 + 0.55f * dark);
	const float back = std::max(0.0f, surface.y) * std::max(0.0f, dark - 0.5f) * 0.22f;
	Pixel lit{flat.r * (1 - cold) + (cold * 0.13f + back * 0.75f) * flat.a,
		flat.g * (1 - cold * 1.06f) + (cold * 0.05f + back * 0.85f) * flat.a,
		flat.b * (1 - cold * 0.82f) + (cold * 0.22f + back * 0.35f) * flat.a, flat.a};
	// Light is warm white.
	const float shine = std::pow(std::max(0.0f, surface * mirror), shineFocus) * std::min(1.0f, bright * 5);
	const float white = std::min(0.6f, bright * 0.55f + shine * 0.16f);
	lit.r += (flat.a - lit.r) * white;
	lit.g += (flat.a - lit.g) * white * 0.97f;
	lit.b += (flat.a - lit.b) * white * 0.78f;
	return lit;
}
}

Picture Modelled(const Picture &flat, float smallest)
{
	const Area seen = flat.Seen();
	const float size = std::max(seen.right - seen.left, seen.bottom - seen.top);
	if (size < smallest)
		return flat;
	const Body body(flat, size);
	Picture lit = flat;
	for (int y = int(seen.top); y < int(seen.bottom); y++)
		for (int x = int(seen.left); x < int(seen.right); x++)
			lit.At(x, y) = LitBody(flat.At(x, y), body.SurfaceAt(x, y));
	return lit;
}

void Contour(Picture &picture, float width, Pixel tone)
{
	const Picture near = picture.Smeared(width * 3);
	Picture line = picture;
	line.Outline(width, {1, 1, 1, 1});
	for (int y = 0; y < picture.Height(); y++) {
		for (int x = 0; x < picture.Width(); x++) {
			Pixel &there = picture.At(x, y);
			const float ring = line.At(x, y).a - there.a;
			if (ring <= 0)
				continue;
			const Pixel own = near.At(x, y) * (1 / std::max(0.02f, near.At(x, y).a));
			const float grey = own.r * 0.3f + own.g * 0.59f + own.b * 0.11f;
			auto dark = [&](float part) { return std::clamp((grey + (part - grey) * 1.35f) * 0.42f, 0.0f, 1.0f); };
			there = there + Mix({dark(own.r), dark(own.g), dark(own.b), 1}, tone, 0.3f) * ring;
		}
	}
}

void Ground(Picture &picture, float x, float y, float width, float scale)
{
	constexpr Pixel deep{0.07f, 0.13f, 0.16f, 1};
	constexpr float flatness = 0.26f, slant = 0.34f; // how flat the shadow lies, and how far it falls to the right
	const float feet = y - 4 * scale;
	Picture shade(picture.Width(), picture.Height());
	for (int row = 0; row < shade.Height(); row++) {
		// The height of the part of the thing whose shadow falls here.
		const float up = (feet - row) / flatness;
		if (up < -12 * scale || up > feet)
			continue;
		const float fade = std::pow(1 - std::clamp(up / (feet * 0.8f), 0.0f, 1.0f), 1.3f);
		for (int column = 0; column < shade.Width(); column++)
			shade.At(column, row).a = picture.Sample(column + 0.5f - up * slant, feet - up).a * fade;
	}
	const Picture soft = shade.Blurred(8 * scale);
	Picture below(picture.Width(), picture.Height());
	for (int row = 0; row < below.Height(); row++)
		for (int column = 0; column < below.Width(); column++)
			below.At(column, row) = deep * (soft.At(column, row).a * 0.42f);

	// Where the thing touches the ground, it is darkest.
	const float unit = width / 128;
	auto hex = [](int red, int green, int blue, float alpha) {
		return Pixel{red / 255.0f, green / 255.0f, blue / 255.0f, 1} * alpha;
	};
	const Pixel around = hex(0x17, 0x32, 0x1f, 0.44f), core = hex(0x12, 0x28, 0x1a, 0.55f);
	below.Draw(Oval(x + 3 * unit, y + 1 * unit, 47 * unit, 10 * unit), {around, around, 0, {}, 9 * unit, {}});
	below.Draw(Oval(x, y - 2 * unit, 32 * unit, 6 * unit), {core, core, 0, {}, 5 * unit, {}});

	// The shadow fades out towards the border of the picture.
	const float margin = 8 * scale;
	for (int row = 0; row < below.Height(); row++) {
		for (int column = 0; column < below.Width(); column++) {
			const float inside = std::min({column + 0.5f, below.Width() - column - 0.5f, below.Height() - row - 0.5f});
			below.At(column, row) = below.At(column, row) * std::min(1.0f, inside / margin);
		}
	}
	picture.PutUnder(below);
}

}
