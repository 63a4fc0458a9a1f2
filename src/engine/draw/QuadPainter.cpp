#include "engine/draw/QuadPainter.h"

#include "engine/draw/Pixels.h"
#include "engine/draw/TextureImage.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>
#include <utility>
#include <vector>

// Each row of an upright quad is made in three steps: mix two rows of the picture, stretch the result to the width on
// the screen, lay it over what is there. For a turned quad, the first two steps are one: each pixel is mixed from four
// texels. Each step works on two pixels at once, with eight parts of 16 bits. Factors run from 0 to 256, so that 256
// leaves a value exactly as it is.
namespace {

using Parts = std::uint16_t __attribute__((vector_size(16)));
using SignedParts = std::int16_t __attribute__((vector_size(16)));
using Longs = std::uint64_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(16)));
using Numbers = std::int32_t __attribute__((vector_size(16)));
using Floats = float __attribute__((vector_size(16)));

Parts Spread(std::uint64_t both)
{
	return Parts(__builtin_shufflevector(
		Bytes(Longs{both, 0}), Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
}

Parts LoadPixels(const std::uint32_t *two)
{
	std::uint64_t both;
	std::memcpy(&both, two, 8);
	return Spread(both);
}

void StorePixels(std::uint32_t *two, Parts parts)
{
	const auto bytes = __builtin_convertvector(parts, std::uint8_t __attribute__((vector_size(8))));
	std::memcpy(two, &bytes, 8);
}

Parts All(int value)
{
	return Parts{} + std::uint16_t(value);
}

// Mixes two values by a share in 256 parts: 0 gives `one`, and 256 gives `other`.
Parts Between(Parts one, Parts other, Parts share)
{
	return ((one << 8) + (other - one) * share + 128) >> 8;
}

struct Factor {
	explicit Factor(Color color)
	{
		auto part = [](float value) { return std::uint16_t(value * 256); };
		std::uint16_t r = part(color.r), g = part(color.g), b = part(color.b), a = part(color.a);
		parts = Parts{b, g, r, a, b, g, r, a};
		isOne = r == 256 && g == 256 && b == 256 && a == 256;
	}
	Parts parts;
	bool isOne;
};

Parts Over(Parts above, Parts below)
{
	Parts alpha = __builtin_shufflevector(above, above, 3, 3, 3, 3, 7, 7, 7, 7);
	Parts rest = 256 - (alpha + (alpha >> 7));
	auto sum = SignedParts(above + ((below * rest + 128) >> 8));
	return Parts(sum > 255 ? SignedParts{} + std::int16_t(255) : sum);
}

template <bool HasFactor>
void LayRow(std::uint32_t *to, const std::uint32_t *from, int count, const Factor &factor)
{
	constexpr std::uint64_t solid = 0xff000000ff000000; // two opaque pixels: nothing below can be seen
	auto shaded = [&](Parts parts) { return HasFactor ? (parts * factor.parts + 128) >> 8 : parts; };
	int x = 0;
	for (; x + 2 <= count; x += 2) {
		std::uint64_t both;
		std::memcpy(&both, from + x, 8);
		if (both == 0)
			continue;
		if (!HasFactor && (both & solid) == solid)
			std::memcpy(to + x, &both, 8);
		else
			StorePixels(to + x, Over(shaded(LoadPixels(from + x)), LoadPixels(to + x)));
	}
	if (x < count) {
		std::uint32_t above[2] = {from[x], 0}, below[2] = {to[x], 0};
		StorePixels(below, Over(shaded(LoadPixels(above)), LoadPixels(below)));
		to[x] = below[0];
	}
}

void Lay(std::uint32_t *to, const std::uint32_t *from, int count, const Factor &factor)
{
	if (factor.isOne)
		LayRow<false>(to, from, count, factor);
	else
		LayRow<true>(to, from, count, factor);
}

// The weights of a texel and of the next one in a pixel of the row.
struct Sample {
	Parts weights;
	int index;
};

// One side of a picture: how its texels lie along the pixels of the screen.
struct Side {
	// The part runs from 0 to 1; `from` and `to` are the places of its ends on the screen.
	Side(float partFrom, float partTo, int texels, float from, float to)
	{
		const float begin = partFrom * texels, end = partTo * texels;
		step = (end - begin) / (to - from);
		origin = std::floor(from);
		start = begin + (0.5f - (from - origin)) * step - 0.5f;
		lowest = std::clamp(int(std::floor(std::min(begin, end) + 0.01f)), 0, texels - 1);
		highest = std::clamp(int(std::ceil(std::max(begin, end) - 0.01f)) - 1, lowest, texels - 1);
	}

	// Returns the texel for a pixel, and sets `share` to the share of the next texel, in 256 parts.
	int At(int pixel, int &share) const
	{
		const float place = std::clamp(start + (pixel - origin) * step, float(lowest), float(highest));
		const int fixed = int(place * 256 + 0.5f);
		share = fixed & 255;
		return fixed >> 8;
	}

	float origin; // places count from here: a picture that moves by whole pixels looks the same to the last bit
	float start, step;
	int lowest, highest;
};

// Working memory, kept so that a steady frame allocates nothing. Several threads may paint.
thread_local std::vector<Sample> columns;
thread_local std::vector<std::uint32_t> mixed;
thread_local std::vector<std::uint32_t> line;

template <class T>
T *RoomFor(std::vector<T> &memory, int count)
{
	if (int(memory.size()) < count)
		memory.resize(count);
	return memory.data();
}

// Mixes the texels from `first` to `last` of two rows. Writes one more after them, so that the last one has a
// neighbour.
void MixRows(std::uint32_t *to, const std::uint32_t *row, const std::uint32_t *next, int first, int last, int share)
{
	const Parts ofNext = All(share), ofRow = All(256 - share);
	int x = first;
	for (; x < last; x += 2)
		StorePixels(to + x, (LoadPixels(row + x) * ofRow + LoadPixels(next + x) * ofNext + 128) >> 8);
	if (x == last) {
		const std::uint32_t one[2] = {row[x], 0}, other[2] = {next[x], 0};
		StorePixels(to + x, (LoadPixels(one) * ofRow + LoadPixels(other) * ofNext + 128) >> 8);
	}
	to[last + 1] = to[last];
}

void Stretch(std::uint32_t *to, const std::uint32_t *from, const Sample *samples, int width)
{
	for (int x = 0; x < width; x += 2) {
		const Sample &one = samples[x], &two = samples[std::min(x + 1, width - 1)];
		const Parts left = LoadPixels(from + one.index) * one.weights,
					right = LoadPixels(from + two.index) * two.weights;
		const Parts heres = __builtin_shufflevector(left, right, 0, 1, 2, 3, 8, 9, 10, 11);
		const Parts nexts = __builtin_shufflevector(left, right, 4, 5, 6, 7, 12, 13, 14, 15);
		StorePixels(to + x, (heres + nexts + 128) >> 8);
	}
}

// Returns the range of pixels in a row that show something of these texels. The picture may be mirrored.
std::pair<int, int> PixelsOf(int texel, int endOfTexels, const Sample *samples, int width)
{
	const auto isBefore = [&](const Sample &sample) { return sample.index + 1 < texel; };
	const auto isBehind = [&](const Sample &sample) { return sample.index >= endOfTexels; };
	const Sample *end = samples + width;
	if (samples[0].index <= end[-1].index)
		return {int(std::partition_point(samples, end, isBefore) - samples),
			int(std::partition_point(samples, end, std::not_fn(isBehind)) - samples)};
	return {int(std::partition_point(samples, end, isBehind) - samples),
		int(std::partition_point(samples, end, std::not_fn(isBefore)) - samples)};
}

void PaintUpright(const Quad &quad, const Pixels &source, Pixels &target, const PixelArea &clip, const Factor &factor)
{
	const Vec2 one = quad.corners[0], other = quad.corners[2];
	const Vec2 lowest = glm::min(one, other), highest = glm::max(one, other);
	const PixelArea area = Common(clip, PixelsIn({lowest.x, lowest.y, highest.x, highest.y}, target.height));
	if (area.Empty())
		return;

	const Side across(quad.part.left, quad.part.right, source.width, one.x, other.x);
	const Side down(
		1 - quad.part.top, 1 - quad.part.bottom, source.height, target.height - other.y, target.height - one.y);
	const int width = area.right - area.left;
	Sample *samples = RoomFor(columns, width);
	bool isCopy = true;
	for (int x = 0; x < width; x++) {
		int share;
		const int index = across.At(area.left + x, share);
		const auto next = std::uint16_t(share), here = std::uint16_t(256 - share);
		samples[x] = {Parts{here, here, here, here, next, next, next, next}, index};
		isCopy &= share == 0 && index == samples[0].index + x;
	}
	const auto [first, last] = std::minmax(samples[0].index, samples[width - 1].index);
	const int end = std::min(last + 1, across.highest);

	std::uint32_t *mixedRow = RoomFor(mixed, source.width + 2), *stretched = RoomFor(line, width + 1);
	for (int y = area.top; y < area.bottom; y++) {
		int share;
		const int index = down.At(y, share);
		const std::uint32_t *row = &source.data[std::size_t(index) * source.width];
		const std::uint32_t *next = index < down.highest ? row + source.width : row;

		// Most pictures are round, so both ends of a row are transparent.
		int filled = first, endOfFilled = end + 1;
		while (filled < endOfFilled && (row[filled] | next[filled]) == 0)
			filled++;
		if (filled == endOfFilled)
			continue;
		while ((row[endOfFilled - 1] | next[endOfFilled - 1]) == 0)
			endOfFilled--;
		const auto [left, right] = PixelsOf(filled, endOfFilled, samples, width);
		if (left >= right)
			continue;

		const std::uint32_t *painted = row + samples[left].index;
		if (share != 0 || !isCopy) {
			MixRows(mixedRow, row, next, std::max(first, filled - 1), std::min(end, endOfFilled), share);
			painted = mixedRow + samples[left].index;
		}
		if (!isCopy) {
			Stretch(stretched, mixedRow, samples + left, right - left);
			painted = stretched;
		}
		Lay(&target.data[std::size_t(y) * target.width + area.left + left], painted, right - left, factor);
	}
}

// Finds the first pixel after the place where a row crosses an edge. It is the same for both quads that share the edge,
// so no seam shows.
bool Cross(Vec2 one, Vec2 other, float y, int &x)
{
	if (one.y > other.y || (one.y == other.y && one.x > other.x))
		std::swap(one, other);
	if (y < one.y || y >= other.y)
		return false;
	const float origin = std::floor(one.x);
	x = FirstPixel(origin) + FirstPixel(one.x - origin + (y - one.y) * (other.x - one.x) / (other.y - one.y));
	return true;
}

struct Corner {
	Vec2 place; // on the screen, from the top left
	Vec2 texel;
};

// Converts places to texels in 256 parts. Places beyond the first or the last texel count as that texel.
Numbers Within(int first, int last, Floats place)
{
	const Floats lowest = Floats{} + float(first), highest = Floats{} + float(last);
	place = place < lowest ? lowest : place > highest ? highest : place;
	return __builtin_convertvector(place * 256, Numbers);
}

// Writes a row of pixels, each mixed from four texels. Up to three more pixels are written after it.
void Smooth(std::uint32_t *to, const Pixels &source, const PixelArea texels, Vec2 start, Vec2 across, int from, int end,
	float origin)
{
	const std::uint32_t *const first = source.data.data();
	const std::ptrdiff_t width = source.width;
	for (int x = from; x < end; x += 4, to += 4) {
		const Floats way = __builtin_convertvector(Numbers{x, x + 1, x + 2, x + 3}, Floats) + 0.5f - origin;
		const Numbers u = Within(texels.left, texels.right, start.x + across.x * way);
		const Numbers v = Within(texels.top, texels.bottom, start.y + across.y * way);
		const Numbers columns = u >> 8, rows = v >> 8;
		// Each share is repeated for all parts of its pixel.
		const Numbers right = (u & 255) | (u & 255) << 16, down = (v & 255) | (v & 255) << 16;
		const Parts downs[] = {Parts(__builtin_shufflevector(down, down, 0, 0, 0, 0)),
			Parts(__builtin_shufflevector(down, down, 1, 1, 1, 1)),
			Parts(__builtin_shufflevector(down, down, 2, 2, 2, 2)),
			Parts(__builtin_shufflevector(down, down, 3, 3, 3, 3))};
		Parts pairs[4]; // for each pixel: two neighbouring texels, each mixed with the one below it
		for (int i = 0; i < 4; i++) {
			const std::uint32_t *here = first + rows[i] * width + columns[i];
			const std::uint32_t *below = rows[i] < texels.bottom ? here + width : here;
			if (columns[i] < texels.right) {
				pairs[i] = Between(LoadPixels(here), LoadPixels(below), downs[i]);
			} else {
				const std::uint32_t upper[2] = {*here, *here}, lower[2] = {*below, *below};
				pairs[i] = Between(LoadPixels(upper), LoadPixels(lower), downs[i]);
			}
		}
		auto store = [&](int i, Numbers share) {
			const Parts lefts = __builtin_shufflevector(pairs[i], pairs[i + 1], 0, 1, 2, 3, 8, 9, 10, 11);
			const Parts rights = __builtin_shufflevector(pairs[i], pairs[i + 1], 4, 5, 6, 7, 12, 13, 14, 15);
			StorePixels(to + i, Between(lefts, rights, Parts(share)));
		};
		store(0, __builtin_shufflevector(right, right, 0, 0, 1, 1));
		store(2, __builtin_shufflevector(right, right, 2, 2, 3, 3));
	}
}

void PaintTriangle(const Corner (&corners)[3], const PixelArea &texels, const Pixels &source, Pixels &target,
	const PixelArea &clip, const Factor &factor)
{
	const Vec2 one = corners[1].place - corners[0].place, two = corners[2].place - corners[0].place;
	const float doubleArea = one.x * two.y - one.y * two.x;
	if (std::abs(doubleArea) < 1e-4f)
		return;
	const Vec2 texelOne = corners[1].texel - corners[0].texel, texelTwo = corners[2].texel - corners[0].texel;
	const Vec2 across = (texelOne * two.y - texelTwo * one.y) / doubleArea;
	const Vec2 down = (texelTwo * one.x - texelOne * two.x) / doubleArea;

	auto [lowest, highest] = std::minmax({corners[0].place.y, corners[1].place.y, corners[2].place.y});
	const int bottom = std::min(clip.bottom, FirstPixel(highest));
	std::uint32_t *pixels = RoomFor(line, target.width + 4);
	for (int y = std::max(clip.top, FirstPixel(lowest)); y < bottom; y++) {
		int left = clip.right, right = clip.left, x;
		for (int i = 0; i < 3; i++) {
			if (Cross(corners[i].place, corners[(i + 1) % 3].place, y + 0.5f, x)) {
				left = std::min(left, x);
				right = std::max(right, x);
			}
		}
		left = std::max(clip.left, left);
		right = std::min(clip.right, right);
		if (left >= right)
			continue;
		// Each pixel is computed by itself, as it must not depend on where the painted area begins.
		const Vec2 start = corners[0].texel + down * (y + 0.5f - corners[0].place.y) - 0.5f;
		Smooth(pixels, source, texels, start, across, left, right, corners[0].place.x);
		Lay(&target.data[std::size_t(y) * target.width + left], pixels, right - left, factor);
	}
}

void PaintTurned(const Quad &quad, const Pixels &source, Pixels &target, const PixelArea &clip, const Factor &factor)
{
	const Side across(quad.part.left, quad.part.right, source.width, 0, 1);
	const Side down(1 - quad.part.top, 1 - quad.part.bottom, source.height, 0, 1);
	const PixelArea texels{across.lowest, down.lowest, across.highest, down.highest};
	const float left = quad.part.left * source.width, right = quad.part.right * source.width;
	const float top = (1 - quad.part.top) * source.height, bottom = (1 - quad.part.bottom) * source.height;
	auto place = [&](int i) { return Vec2(quad.corners[i].x, target.height - quad.corners[i].y); };
	const Corner corners[4] = {
		{place(0), {left, bottom}}, {place(1), {right, bottom}}, {place(2), {right, top}}, {place(3), {left, top}}};
	PaintTriangle({corners[0], corners[1], corners[2]}, texels, source, target, clip, factor);
	PaintTriangle({corners[0], corners[2], corners[3]}, texels, source, target, clip, factor);
}

}

bool IsUpright(const Quad &quad)
{
	const Vec2(&c)[4] = quad.corners;
	auto near = [](float one, float other) { return std::abs(one - other) < 0.01f; };
	return near(c[0].y, c[1].y) && near(c[2].y, c[3].y) && near(c[0].x, c[3].x) && near(c[1].x, c[2].x);
}

Quad Rounded(Quad quad)
{
	// Elements that breathe move by less than this from frame to frame, which nobody sees.
	for (Vec2 &corner : quad.corners)
		corner = glm::round(corner * 4.f) / 4.f;
	for (float *part : {&quad.factor.r, &quad.factor.g, &quad.factor.b, &quad.factor.a})
		*part = std::floor(std::clamp(*part, 0.f, 1.f) * 256 + 0.5f) / 256;
	return quad;
}

void PaintQuad(const Quad &quad, Pixels &target, const PixelArea &clip)
{
	const Pixels &source = ImageForSizeOf(quad).Get();
	if (IsUpright(quad))
		PaintUpright(quad, source, target, clip, Factor(quad.factor));
	else
		PaintTurned(quad, source, target, clip, Factor(quad.factor));
}

bool IsSolid(const Quad &quad)
{
	const Pixels &source = ImageForSizeOf(quad).Get();
	const Side across(quad.part.left, quad.part.right, source.width, 0, 1);
	const Side down(1 - quad.part.top, 1 - quad.part.bottom, source.height, 0, 1);
	for (int y = down.lowest; y <= down.highest; y++) {
		const std::uint32_t *row = &source.data[std::size_t(y) * source.width];
		const auto isSolid = [](std::uint32_t texel) { return texel >> 24 == 255; };
		if (!std::all_of(row + across.lowest, row + across.highest + 1, isSolid))
			return false;
	}
	return true;
}
