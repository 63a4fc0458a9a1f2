#include "packer/MapGround.h"

#include "packer/Workshop.h"

#include <algorithm>
#include <cmath>

namespace packer {

namespace {
// The heights at which the beach and the meadow begin.
constexpr float beach = 0.2f, meadow = 0.47f;
constexpr float stride = 0.46f, footstep = 0.3f; // cells from stone to stone, and from foot to foot
constexpr const char *slabs[] = {"slab_1", "slab_2", "slab_3"};
constexpr const char *footprint = "footprint";

// Returns 0 below the edge and 1 above it, with a smooth transition of this width.
float Step(float value, float edge, float width)
{
	const float part = std::clamp((value - edge) / width + 0.5f, 0.0f, 1.0f);
	return part * part * (3 - 2 * part);
}

Pixel Lit(Pixel color, float factor)
{
	auto part = [factor](float value) { return std::clamp(value * factor, 0.0f, 1.0f); };
	return {part(color.r), part(color.g), part(color.b), color.a};
}

bool IsEven(float x, float y)
{
	return (Floor(x) + Floor(y)) % 2 == 0;
}

float Grain(float x, float y, float bumps)
{
	return Noise(x * bumps, y * bumps) - 0.5f;
}

constexpr float tuftsApart = 0.36f;                                 // cells
constexpr int firstTuft = -int(MapGround::Margin / tuftsApart) - 2; // the first column, and the first row
}

MapGround::MapGround(const MapDesign &map, const Lands &lands, const PictureBook &book)
	: mMap(map), mLands(lands), mBook(book)
{
	FindShore();
	ColorLands();
	ColorWater();
	FindPaths();
	SowTufts();
}

std::string MapGround::Recipe(const MapDesign &map, const Lands &lands, const PictureBook &book)
{
	std::string recipe = map.GroundText() + lands.Recipe();
	for (const MapDesign::Painting &painting : map.Paintings()) {
		if (!book.Has(painting.picture))
			throw SourceError(painting.place, "there is no picture " + painting.picture);
		recipe += book.Recipe(painting.picture);
	}
	for (const MapDesign::Path &path : map.Paths())
		for (const char *part : slabs)
			recipe += book.Recipe(path.isTrail ? footprint : part);
	return recipe;
}

int MapGround::AreaAt(int x, int y) const
{
	const int column = mMap.Width() - 1 - x;
	return column >= 0 && x >= 0 && y >= 0 && y < mMap.Height() ? mMap.At(MapDesign::Areas, column, y) : 0;
}

// Returns a mask with the shape of an area, or of all land for 0.
Picture MapGround::MaskOf(int area) const
{
	Picture mask((mMap.Width() + 2 * Margin) * Steps, (mMap.Height() + 2 * Margin) * Steps);
	for (int y = 0; y < mask.Height(); y++) {
		for (int x = 0; x < mask.Width(); x++) {
			const int there = AreaAt(x / Steps - Margin, y / Steps - Margin);
			if (area == 0 ? there != 0 : there == area)
				mask.At(x, y).a = 1;
		}
	}
	return mask;
}

// The blurred shape of the land gives soft curves where the cells have corners.
void MapGround::FindShore()
{
	mHeights = MaskOf(0).Blurred(Steps * 1.1f);
	ForEachAtOnce(mHeights.Height(), [&](int row) {
		for (int column = 0; column < mHeights.Width(); column++) {
			const float x = PlaceOf(column), y = PlaceOf(row);
			mHeights.At(column, row).a +=
				Grain(x, y, 0.6f) * 0.26f + Grain(x, y, 2.2f) * 0.06f + Grain(x, y, 6) * 0.02f;
		}
	});
}

// Where lands meet, their colours lie side by side along a line that winds a little.
void MapGround::ColorLands()
{
	struct Part {
		const Lands::Look *look;
		Picture near;
	};
	std::vector<Part> parts;
	std::set<int> areas;
	for (int y = 0; y < mMap.Height(); y++)
		for (int x = 0; x < mMap.Width(); x++)
			areas.insert(AreaAt(x, y));
	areas.erase(0);
	for (const int area : areas)
		if (const Lands::Look *look = mLands.Of(area))
			parts.push_back({look, MaskOf(area).Blurred(Steps * 1.1f)});

	mMeadows = Picture(mHeights.Width(), mHeights.Height());
	ForEachAtOnce(mMeadows.Height(), [&](int row) {
		for (int column = 0; column < mMeadows.Width(); column++) {
			const float x = PlaceOf(column), y = PlaceOf(row);
			// The line winds in wide and in small curves, so that nobody sees the cells.
			auto winding = [&](float offset) {
				return Grain(x + offset, y, 0.37f) * 2.2f + Grain(x + offset, y, 1.1f) * 0.9f +
					   Grain(x, y + offset, 3.7f) * 0.25f;
			};
			const float windingX = x + winding(2.4f), windingY = y + winding(28);
			Pixel light, dark;
			float sum = 0, most = 0, sand = 0;
			for (const Part &part : parts) {
				// At the edge of the map a curve may lead outside; there the place itself decides.
				const float weight =
					std::pow(At(part.near, windingX, windingY), 6.0f) + 0.001f * std::pow(At(part.near, x, y), 6.0f);
				light = light + part.look->light * weight;
				dark = dark + part.look->dark * weight;
				sand += part.look->isSand ? weight : 0;
				sum += weight;
				most = std::max(most, weight);
			}
			if (sum < 1e-12f)
				continue;
			const float wide = CloudNoise(x * 0.28f + 7, y * 0.28f), patch = CloudNoise(x * 0.95f, y * 0.95f + 60);
			const float brightness = 0.52f + (wide - 0.5f) * 1.7f + (patch - 0.5f) * 0.9f;
			const Pixel color = Mix(dark, light, std::clamp(brightness, 0.0f, 1.0f)) * (1 / sum);
			const float seam = 0.07f * Step(1 - most / sum, 0.2f, 0.4f);
			mMeadows.At(column, row) = Lit(color, 1 - seam);
			mMeadows.At(column, row).a = sand / sum;
		}
	});
}

// Colours the water: dark far out, light over the sand, with some glints.
void MapGround::ColorWater()
{
	const MapDesign::Shore &shore = mMap.GetShore();
	const Picture nearness = MaskOf(0).Blurred(Steps * 5);
	mWater = Picture(mHeights.Width(), mHeights.Height());
	ForEachAtOnce(mWater.Height(), [&](int row) {
		for (int column = 0; column < mWater.Width(); column++) {
			const float height = mHeights.At(column, row).a;
			if (height > beach + 0.1f)
				continue;
			const float x = PlaceOf(column), y = PlaceOf(row);
			Pixel color = Mix(shore.deep, shore.near, Step(nearness.At(column, row).a, 0.16f, 0.34f));
			color = Mix(color, shore.shallow, Step(height, beach * 0.62f, beach * 0.95f));
			color = Lit(color, 0.96f + CloudNoise(x * 0.5f, y * 1.1f) * 0.08f);
			// There is a glint where two waves meet.
			const float one = Noise(x * 1.9f + Noise(x, y) * 1.4f, y * 3.4f);
			const float other = Noise(x * 1.5f + 9, y * 3.9f + Noise(x + 4, y) * 1.2f);
			const float glint =
				Step(1 - std::abs(one - other) * 6, 0.72f, 0.5f) * Step(Noise(x * 0.7f + 70, y * 1.3f), 0.62f, 0.3f);
			mWater.At(column, row) = Mix(color, {1, 1, 1, 1}, glint * 0.1f);
		}
	});
}

void MapGround::FindPaths()
{
	mPaths = Picture(mHeights.Width(), mHeights.Height());
	for (const MapDesign::Path &path : mMap.Paths()) {
		if (path.isTrail)
			continue;
		const Shape line = Stroke(Smooth(path.points, false), path.width);
		const Area area = line.Moved(Margin, Margin).Scaled(Steps).GetArea().Wider(Steps);
		for (int y = std::max(0, int(area.top)); y < std::min<int>(mPaths.Height(), area.bottom); y++) {
			for (int x = std::max(0, int(area.left)); x < std::min<int>(mPaths.Width(), area.right); x++) {
				float &near = mPaths.At(x, y).a;
				near = std::max(near, std::clamp(0.5f - line(PlaceOf(x), PlaceOf(y)), 0.0f, 1.0f));
			}
		}
	}
}

void MapGround::SowTufts()
{
	const int columns = int((mMap.Width() + Margin) / tuftsApart) + 3;
	const int rows = int((mMap.Height() + Margin) / tuftsApart) + 3;
	mTuftColumns = columns - firstTuft;
	for (int row = firstTuft; row < rows; row++) {
		for (int column = firstTuft; column < columns; column++) {
			Tuft &tuft = mTufts.emplace_back();
			Dice dice(column * 7 + 3, row * 11 + 5);
			if (!dice.Happens(0.6f))
				continue;
			tuft.x = (column + dice.Part()) * tuftsApart;
			tuft.y = (row + dice.Part()) * tuftsApart;
			tuft.size = 0.15f * dice.Between(0.6f, 1);
			tuft.brightness = dice.Happens(0.7f) ? 1 : -0.7f;
		}
	}
}

float MapGround::TuftsAt(float x, float y) const
{
	const int column = Floor(x / tuftsApart) - 1 - firstTuft, row = Floor(y / tuftsApart) - firstTuft;
	float seen = 0;
	for (int place = 0; place < 6; place++) {
		const Tuft &tuft = mTufts[(row + place / 3) * mTuftColumns + column + place % 3];
		const float up = (tuft.y - y) / tuft.size; // 0 at the foot, 1 at the tip
		if (up < 0 || up > 1 || tuft.size == 0)
			continue;
		for (const float lean : {-0.55f, 0.05f, 0.6f}) {
			const float reach = lean ? 1 - 0.35f * std::abs(lean) : 1;
			const float from = std::abs(x - tuft.x - lean * tuft.size * (0.15f + up * up * 0.75f));
			const float wide = 0.014f * (1 - up / reach) + 0.003f;
			if (up < reach && from < wide + 0.006f)
				seen =
					tuft.brightness * std::max(std::abs(seen), std::clamp((wide + 0.006f - from) / 0.008f, 0.0f, 1.0f));
		}
	}
	return seen;
}

bool MapGround::IsPaved(float x, float y) const
{
	return At(mPaths, x, y) > 0.3f || std::ranges::any_of(mMap.Plazas(), [&](const MapDesign::Plaza &plaza) {
		return Length(x - plaza.x, y - plaza.y) < plaza.radius + 0.3f;
	});
}

Picture MapGround::Paint(int left, int top, int width, int height, int cellSize) const
{
	Sheet ground{Picture(width * cellSize, height * cellSize), float(left), float(top), cellSize};
	ForEachAtOnce(ground.picture.Height(), [&](int row) {
		for (int column = 0; column < ground.picture.Width(); column++)
			ground.picture.At(column, row) = ColorAt(ground.X(column), ground.Y(row));
	});
	StrewPlants(ground);
	for (const MapDesign::Path &path : mMap.Paths())
		LayPath(ground, path);
	PlantBorders(ground);
	LightLamps(ground);
	for (const MapDesign::Painting &painting : mMap.Paintings())
		Lay(ground, painting.picture, {.x = painting.x, .y = painting.y});
	return std::move(ground.picture);
}

Pixel MapGround::ColorAt(float x, float y) const
{
	const MapDesign::Shore &shore = mMap.GetShore();
	const float height = At(mHeights, x, y);
	const float isMeadow = Step(height, meadow, 0.022f);
	if (isMeadow == 1)
		return MeadowAt(x, y, height);

	Pixel color = Sample(mWater, x, y);
	color.a = 1;
	if (height > beach - 0.1f) {
		// A thin line of foam, the wet edge, then the sand.
		const float line = Step(height, beach - 0.075f, 0.02f) * (1 - Step(height, beach - 0.055f, 0.02f));
		color = Mix(color, shore.foam, line * 0.55f);
		color = Mix(color, shore.foam, Step(height, beach - 0.03f, 0.025f));
		const Pixel sand = Mix(shore.wet, shore.dry, Step(height, beach + 0.07f, 0.1f));
		const float grain = 1 + Grain(x, y, 24) * 0.05f + Grain(x, y, 1.5f) * 0.08f;
		color = Mix(color, Lit(sand, grain), Step(height, beach + 0.005f, 0.02f));
	}
	if (height > beach) {
		// The meadow lies higher: its shadow falls to the lower right, and its front edge shows the earth.
		const float sandy = At(mMeadows, x, y - 0.3f);
		const float shade = Step(At(mHeights, x - 0.1f, y - 0.3f), meadow, 0.14f) * (0.8f - 0.6f * sandy);
		color = Mix(color, Lit(color, 0.72f), shade);
		color = Mix(color, shore.earth, Step(At(mHeights, x, y - 0.13f), meadow, 0.025f));
	}
	return isMeadow > 0 ? Mix(color, MeadowAt(x, y, height), isMeadow) : color;
}

Pixel MapGround::MeadowAt(float x, float y, float height) const
{
	Pixel color = Sample(mMeadows, x, y);
	const float sandy = color.a;
	color.a = 1;
	const float blades = sandy < 1 ? Noise(x * 21, y * 9) - 0.5f + TuftsAt(x, y) * 1.8f : 0;
	const float grains = sandy > 0 ? Grain(x, y, 27) + (Noise(x * 2.2f, y * 9) - 0.5f) * 0.8f : 0;
	color = Lit(color, 1 + 0.03f * blades * (1 - sandy) + 0.045f * grains * sandy);

	// Every second square is a little lighter, as if mown the other way. All have soft corners, and edges that are
	// light above and dark below.
	static const Shape square = Box(0.02f, 0.02f, 0.96f, 0.96f, 0.16f);
	const float right = x - Floor(x), down = y - Floor(y), inside = -square(right, down);
	const float part = std::clamp(inside / 0.02f + 0.5f, 0.0f, 1.0f);
	const Pixel light = Mix(Pixel{0.973f, 1, 0.753f, 1}, Pixel{1, 0.984f, 0.902f, 1}, sandy);
	// Stronger on maps with lamps, so that the squares can also be seen in the dark.
	const float strength = 0.2f + 0.1f * sandy + (mMap.Lamps().empty() ? 0 : 0.09f);
	if (IsEven(x, y)) {
		const float edge = part * (1 - Step(inside, 0.035f, 0.07f)) * (0.5f - down) * 2;
		color = Mix(color, light, strength * part + 0.13f * std::max(0.0f, edge));
		color = Lit(color, 1 - 0.05f * std::max(0.0f, -edge));
	} else {
		color = Lit(color, 1 - 0.025f * part);
	}

	color = Mix(color, mMap.GetShore().rim, (1 - Step(height, meadow + 0.035f, 0.04f)) * 0.5f);

	const float near = At(mPaths, x, y);
	if (near > 0.2f) {
		const float frayed = near + Grain(x, y, 7) * 0.1f + Grain(x, y, 18) * 0.06f, dim = 0.86f + 0.09f * sandy;
		Pixel way = Mix({0.902f, 0.796f, 0.58f, 1}, {0.953f, 0.875f, 0.69f, 1}, CloudNoise(x * 1.3f, y * 1.3f));
		way = Lit(way, (1 + Grain(x, y, 26) * 0.06f) * (IsEven(x, y) ? 1.02f : 0.975f));
		way = Mix(way, Lit(way, dim), 1 - Step(frayed, 0.56f, 0.09f));
		color = Mix(color, Lit(color, dim), Step(frayed, 0.44f, 0.1f));
		color = Mix(color, way, Step(frayed, 0.5f, 0.05f) * 0.95f);
	}
	for (const MapDesign::Plaza &plaza : mMap.Plazas())
		color = Paved(plaza, x, y, color);
	return color;
}

// Returns the colour of a point near a paved place, which consists of rings of stones about its middle. Beside the
// stones, it is that of the meadow.
Pixel MapGround::Paved(const MapDesign::Plaza &plaza, float x, float y, Pixel meadow) const
{
	constexpr float ringWidth = 0.42f;
	const float right = x - plaza.x, down = y - plaza.y, far = Length(right, down);
	if (far > plaza.radius + 0.3f)
		return meadow;
	const int ring = int(far / ringWidth), count = std::max(1, ring * 7);
	const float way = (std::atan2(down, right) / circle + 0.5f) * count + ring * 0.37f;
	const int stone = int(way);
	const float joint = std::min(way - stone, 1 - (way - stone)) * circle * far / count;
	const float out = std::fmod(far, ringWidth), edge = std::min(out, ringWidth - out);
	Pixel color = Mix({0.914f, 0.788f, 0.659f, 1}, {0.973f, 0.902f, 0.784f, 1}, Dice(ring, stone % count).Part());
	if (ring % 4 == 3)
		color = Mix(color, {0.91f, 0.604f, 0.525f, 1}, 0.55f);
	color = Lit(color, 0.84f + 0.16f * Step(std::min(ring ? joint : 1, edge), 0.03f, 0.035f));
	color = Lit(color, IsEven(x, y) ? 1.03f : 0.96f);
	const float frayed = far + Grain(x, y, 7) * 0.1f;
	meadow = Mix(meadow, Lit(meadow, 0.8f), 1 - Step(frayed, plaza.radius + 0.12f, 0.2f));
	return Mix(meadow, color, 1 - Step(frayed, plaza.radius, 0.05f));
}

void MapGround::Lay(Sheet &ground, const std::string &picture, Stamp stamp, float scale) const
{
	const Picture &drawn = mBook.Draw(picture, 1);
	scale *= ground.cellSize / 128.0f;
	stamp.x = (stamp.x - ground.left) * ground.cellSize;
	stamp.y = (stamp.y - ground.top) * ground.cellSize;
	stamp.width = drawn.Width() * scale;
	stamp.height = drawn.Height() * scale;
	ground.picture.Draw(drawn, stamp);
}

// Places plants around the corners of cells, where no element hides them: small groups at some, single ones at others.
void MapGround::StrewPlants(Sheet &ground) const
{
	for (int y = 1; y < mMap.Height(); y++) {
		for (int x = 1; x < mMap.Width(); x++) {
			Dice dice(x * 3 + 1, y * 5 + 2);
			const int area = AreaAt(x - dice.Below(2), y - dice.Below(2));
			const Lands::Look *look = area ? mLands.Of(area) : nullptr;
			if (!look || look->small.empty())
				continue;
			const bool isGroup = dice.Happens(CloudNoise(x * 0.4f + 50, y * 0.4f) * 2.3f - 0.82f);
			const std::string &kind = dice.OneOf(look->small);
			const int count = isGroup ? 2 + dice.Below(3) : dice.Happens(0.33f);
			for (int i = 0; i < count; i++) {
				const float px = x + dice.Between(-0.4f, 0.4f), py = y + dice.Between(-0.28f, 0.28f);
				const float size = dice.Between(0.85f, 1.25f);
				const bool isMirrored = dice.Happens(0.5f);
				if (!IsPaved(px, py) && At(mHeights, px, py) > meadow + 0.08f)
					Lay(ground, isGroup && i ? kind : look->small[0], {.x = px, .y = py, .isMirrored = isMirrored},
						size);
			}
		}
	}
}

// Lays flat stones along a path, or footprints along a trail, in turn to the left and right.
void MapGround::LayPath(Sheet &ground, const MapDesign::Path &path) const
{
	const std::vector<float> points = Smooth(path.points, false);
	const float length = path.isTrail ? footstep : stride;
	float way = 0.25f;
	int steps = 0;
	for (std::size_t i = 2; i < points.size(); i += 2) {
		const float right = points[i] - points[i - 2], down = points[i + 1] - points[i - 1];
		const float far = Length(right, down);
		for (way += far; way > length && far > 0; way -= length, steps++) {
			Dice dice(steps, int(path.width * 100));
			float side = steps % 2 ? 0.11f : -0.11f;
			if (!path.isTrail)
				side += dice.Between(-0.05f, 0.05f);
			Stamp stamp{.x = points[i] - down / far * side, .y = points[i + 1] + right / far * side};
			if (path.isTrail) {
				stamp.turn = std::atan2(right, -down) * 360 / circle;
				stamp.isMirrored = steps % 2;
				Lay(ground, footprint, stamp);
			} else {
				stamp.isMirrored = dice.Happens(0.5f);
				Lay(ground, slabs[dice.Below(3)], stamp, dice.Between(0.62f, 0.82f) * path.width / 0.62f);
			}
		}
	}
}

// Places large plants at most of the corners of cells where areas meet each other or the water.
void MapGround::PlantBorders(Sheet &ground) const
{
	for (int y = 1; y < mMap.Height(); y++) {
		for (int x = 1; x < mMap.Width(); x++) {
			const int areas[] = {AreaAt(x - 1, y - 1), AreaAt(x, y - 1), AreaAt(x - 1, y), AreaAt(x, y)};
			const auto [least, most] = std::ranges::minmax(areas);
			if (least == most)
				continue;
			Dice dice(x + 77, y + 33);
			const Lands::Look *look = mLands.Of(least != 0 && dice.Happens(0.5f) ? least : most);
			const float px = x + dice.Between(-0.2f, 0.2f), py = y + dice.Between(-0.15f, 0.15f);
			if (!look || look->large.empty() || !dice.Happens(least ? 0.78f : 0.55f) || IsPaved(px, py))
				continue;
			const std::string &picture = dice.OneOf(look->large);
			const float size = dice.Between(0.9f, 1.25f);
			Lay(ground, picture, {.x = px, .y = py, .isMirrored = dice.Happens(0.5f)}, size);
		}
	}
}

// In the evening the ground takes the colour of the dusk, and keeps its own colours near the lamps.
void MapGround::LightLamps(Sheet &ground) const
{
	constexpr float brightest = 1.12f; // times daylight
	if (mMap.Lamps().empty())
		return;
	ForEachAtOnce(ground.picture.Height(), [&](int row) {
		std::vector<MapDesign::Lamp> near;
		std::ranges::copy_if(mMap.Lamps(), std::back_inserter(near),
			[&](const MapDesign::Lamp &lamp) { return std::abs(ground.Y(row) - lamp.y) * 1.25f < lamp.radius; });
		for (int column = 0; column < ground.picture.Width(); column++) {
			Pixel light = mMap.Dusk();
			for (const MapDesign::Lamp &lamp : near) {
				const float right = ground.X(column) - lamp.x, down = ground.Y(row) - lamp.y;
				const float far = Length(right, down * 1.25f) / lamp.radius;
				if (far < 1)
					light = light + lamp.color * ((1 - far) * (1 - far) * (1 + 2 * far) * 0.95f);
			}
			const float most = std::max({light.r, light.g, light.b, brightest}) / brightest;
			Pixel &color = ground.picture.At(column, row);
			auto part = [&](float own, float lit) { return std::min(1.0f, own * lit / most); };
			color = {part(color.r, light.r), part(color.g, light.g), part(color.b, light.b), 1};
		}
	});
}

}
