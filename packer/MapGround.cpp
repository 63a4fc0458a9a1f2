#include "packer/MapGround.h"

#include "packer/Workshop.h"

#include <cmath>

namespace packer {

namespace {
constexpr float shore = 0.2f;   // where the beach begins
constexpr float meadow = 0.47f; // where the grass begins

Pixel Color(int red, int green, int blue)
{
	return {red / 255.0f, green / 255.0f, blue / 255.0f, 1};
}

// 0 below the edge, 1 above it, with a soft step as wide as a pixel or more.
float Step(float value, float edge, float width)
{
	float part = std::clamp((value - edge) / width + 0.5f, 0.0f, 1.0f);
	return part * part * (3 - 2 * part);
}

std::uint32_t Chance(int x, int y)
{
	std::uint32_t number = std::uint32_t(x) * 73856093u ^ std::uint32_t(y) * 19349663u;
	number = (number ^ number >> 13) * 0x5bd1e995u;
	return number ^ number >> 15;
}
}

MapGround::MapGround(const MapDesign &map, const PictureBook &book)
	: mMap(map), mBook(book), mHeights(map.Width() * Steps, map.Height() * Steps)
{
	// The land as a shadow, blurred, gives soft curves where the cells have corners.
	Picture land(mHeights.Width(), mHeights.Height());
	for (int y = 0; y < land.Height(); y++)
		for (int x = 0; x < land.Width(); x++)
			if (IsLand(x / Steps, y / Steps))
				land.At(x, y) = {1, 1, 1, 1};
	mHeights = land.Blurred(Steps * 1.1f);
}

std::string MapGround::Recipe(const MapDesign &map, const PictureBook &book)
{
	std::string recipe;
	for (const auto *pictures : {&map.Plants(), &map.Paintings()}) {
		for (const auto &painting : *pictures) {
			if (!book.Has(painting.picture))
				throw SourceError(painting.place, "there is no picture " + painting.picture);
			recipe += std::to_string(painting.x) + " " + std::to_string(painting.y) + book.Recipe(painting.picture);
		}
	}
	return recipe;
}

bool MapGround::IsLand(int x, int y) const
{
	int column = mMap.Width() - 1 - x;
	return column >= 0 && x >= 0 && y >= 0 && y < mMap.Height() && mMap.At(MapDesign::Areas, column, y) != 0;
}

float MapGround::Height(float x, float y) const
{
	return mHeights.Sample(x * Steps, y * Steps).a;
}

Picture MapGround::Paint() const
{
	Picture ground(mMap.Width() * CellSize, mMap.Height() * CellSize);
	ForEachAtOnce(ground.Height(), [&](int y) {
		for (int x = 0; x < ground.Width(); x++)
			ground.At(x, y) = ColorAt((x + 0.5f) / CellSize, (y + 0.5f) / CellSize);
	});
	auto lay = [&](const std::string &name, float x, float y, float scale) {
		Picture picture = mBook.Draw(name, 1);
		ground.Draw(picture, {.x = x * CellSize,
								 .y = y * CellSize,
								 .width = picture.Width() * scale,
								 .height = picture.Height() * scale});
	};
	const auto &plants = mMap.Plants();
	for (int y = 0; y < mMap.Height() && !plants.empty(); y++) {
		for (int x = 0; x < mMap.Width(); x++) {
			std::uint32_t chance = Chance(x, y);
			if (IsLand(x, y) && chance % 5 == 0)
				lay(plants[chance / 5 % plants.size()].picture, x + 0.3f + chance / 20 % 5 * 0.1f,
					y + 0.3f + chance / 100 % 5 * 0.1f, 1);
		}
	}
	for (const auto &painting : mMap.Paintings())
		lay(painting.picture, painting.x, painting.y, CellSize / 128.0f);
	return ground;
}

Pixel MapGround::ColorAt(float x, float y) const
{
	float high = Height(x, y);
	Pixel color = Mix(Color(84, 187, 228), Color(142, 219, 241), Step(high, shore * 0.55f, shore));
	color = Mix(color, Color(236, 250, 253), Step(high, shore - 0.035f, 0.03f));
	color = Mix(color, Color(244, 221, 167), Step(high, shore, 0.02f));
	color = Mix(color, Color(226, 196, 134), Step(high, meadow - 0.05f, 0.05f));

	Pixel grass = Color(155, 207, 103);
	if ((int(x) + int(y)) % 2 == 0 && IsLand(int(x), int(y))) {
		static const Shape square = Box(0.025f, 0.025f, 0.95f, 0.95f, 0.14f);
		float inside = -square(x - std::floor(x), y - std::floor(y)) * CellSize;
		grass = Mix(grass, Color(166, 216, 114), std::clamp(inside, 0.0f, 1.0f));
	}
	return Mix(color, grass, Step(high, meadow, 0.025f));
}

}
