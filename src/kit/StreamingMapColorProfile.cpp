#include "kit/StreamingMapColorProfile.h"

#include "engine/Log.h"
#include "engine/draw/TextureImage.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBE(StreamingMapColorProfile, texture, pixelScale, colorDifferenceBias, colors, blocks, map,
	SampleColorsFromTexture, GenerateMapFromTexture)

namespace {
// The picture in cells, with the colour in the middle of each. Cells count from the upper left.
struct Sampled {
	Sampled(const Texture &texture, float pixelScale)
		: pixels(texture.Image()->Get()), step(std::max(int(pixelScale), 1)), width(pixels.width / step),
		  height(pixels.height / step)
	{
	}

	Color At(int x, int y) const
	{
		const std::uint32_t pixel = pixels.At(x * step + step / 2, y * step + step / 2);
		const float alpha = std::max(pixel >> 24, 1u);
		auto part = [&](int shift) { return (pixel >> shift & 255) / alpha; };
		return {part(16), part(8), part(0)};
	}

	const Pixels &pixels;
	const int step, width, height;
};
}

bool StreamingMapColorProfile::ColorsEqual(Color one, Color other) const
{
	const float difference = std::abs(one.r - other.r) + std::abs(one.g - other.g) + std::abs(one.b - other.b);
	return difference / 3 <= colorDifferenceBias;
}

int StreamingMapColorProfile::GetColorIndex(Color color) const
{
	const auto known = std::ranges::find_if(colors, [&](Color other) { return ColorsEqual(color, other); });
	return known == colors.end() ? -1 : known - colors.begin();
}

void StreamingMapColorProfile::SampleColorsFromTexture()
{
	if (!texture || pixelScale <= 0) {
		LogWarning("Cannot sample: a texture and a pixel scale above zero are needed.");
		return;
	}
	const Sampled picture(texture, pixelScale);
	if (map) {
		map->ClearPrefabMap();
		map->InitializePrefabMap(picture.width, picture.height, 1);
	}
	const std::vector<Color> knownColors = std::exchange(colors, {});
	std::vector<Ref<Block>> knownBlocks = std::exchange(blocks, {});
	knownBlocks.resize(knownColors.size());
	for (int x = 0; x < picture.width; x++)
		for (int y = 0; y < picture.height; y++) {
			const Color color = picture.At(x, y);
			if (GetColorIndex(color) >= 0)
				continue;
			const auto known =
				std::ranges::find_if(knownColors, [&](Color other) { return ColorsEqual(color, other); });
			const bool isKnown = known != knownColors.end();
			colors.push_back(isKnown ? *known : color);
			blocks.push_back(isKnown ? knownBlocks[known - knownColors.begin()] : nullptr);
		}
}

void StreamingMapColorProfile::GenerateMapFromTexture()
{
	if (!map)
		return LogWarning("Cannot generate: there is no map.");
	if (pixelScale <= 0)
		return LogWarning("Cannot generate: the pixel scale must be above zero.");
	if (!texture)
		return LogWarning("Cannot generate: there is no texture.");
	const Sampled picture(texture, pixelScale);
	for (int x = 0; x < picture.width; x++)
		for (int y = 0; y < picture.height; y++) {
			const int color = GetColorIndex(picture.At(x, y));
			if (color < 0)
				LogWarning("No color found for entry, sample the texture again");
			else
				map->SetBlockPrefabAt(blocks.at(color), {x, map->Height() - picture.height + y});
		}
}
