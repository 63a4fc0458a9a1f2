#include "engine/draw/SoftwareCanvas.h"

#include "engine/draw/TextureImage.h"

#include <algorithm>
#include <cmath>
#include <cstring>

// Each row is made in three steps: mix two rows of the picture, stretch the result to the width on the screen, lay it
// over what is there. Each step works on two pixels at once, with eight parts of 16 bits. Factors run from 0 to 256, so
// that 256 leaves a value exactly as it is.
namespace {

using Parts = std::uint16_t __attribute__((vector_size(16)));
using SignedParts = std::int16_t __attribute__((vector_size(16)));
using Longs = std::uint64_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(16)));

Parts Load(const std::uint32_t *two)
{
	std::uint64_t both;
	std::memcpy(&both, two, 8);
	return Parts(__builtin_shuffle(
		Bytes(Longs{both, 0}), Bytes{}, Bytes{0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23}));
}

void Store(std::uint32_t *two, Parts parts)
{
	const auto bytes = __builtin_convertvector(parts, std::uint8_t __attribute__((vector_size(8))));
	std::memcpy(two, &bytes, 8);
}

Parts All(int value)
{
	return Parts{} + std::uint16_t(value);
}

struct Factor {
	explicit Factor(Color color)
	{
		auto part = [](float value) { return std::uint16_t(std::clamp(value, 0.f, 1.f) * 256 + 0.5f); };
		std::uint16_t r = part(color.r), g = part(color.g), b = part(color.b), a = part(color.a);
		parts = Parts{b, g, r, a, b, g, r, a};
		isOne = r == 256 && g == 256 && b == 256 && a == 256;
	}
	Parts parts;
	bool isOne;
};

Parts Over(Parts above, Parts below)
{
	Parts alpha = __builtin_shuffle(above, Parts{3, 3, 3, 3, 7, 7, 7, 7});
	Parts rest = 256 - (alpha + (alpha >> 7));
	auto sum = SignedParts(above + ((below * rest + 128) >> 8));
	return Parts(sum > 255 ? SignedParts{} + std::int16_t(255) : sum);
}

template <bool HasFactor>
void LayRow(std::uint32_t *to, const std::uint32_t *from, int count, const Factor &factor)
{
	auto shaded = [&](Parts parts) { return HasFactor ? (parts * factor.parts + 128) >> 8 : parts; };
	int x = 0;
	for (; x + 2 <= count; x += 2) {
		std::uint64_t both;
		std::memcpy(&both, from + x, 8);
		if (both == 0)
			continue;
		Store(to + x, Over(shaded(Load(from + x)), Load(to + x)));
	}
	if (x < count) {
		std::uint32_t above[2] = {from[x], 0}, below[2] = {to[x], 0};
		Store(below, Over(shaded(Load(above)), Load(below)));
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

// Where the pixels of a row or column come from: a texel, and how much of the next one is mixed in.
struct Sample {
	Parts weights;
	int index;
};

// Working memory, kept so that a steady frame allocates nothing.
struct Workspace {
	std::vector<Sample> columns;
	std::vector<std::uint32_t> mixed;
	std::vector<std::uint32_t> line;
};

Workspace &Work(int width, int texels)
{
	static Workspace work;
	if (int(work.columns.size()) < width) {
		work.columns.resize(width);
		work.line.resize(width + 1);
	}
	if (int(work.mixed.size()) < texels + 2)
		work.mixed.resize(texels + 2);
	return work;
}

// One side of an upright picture: how its texels lie along the pixels of the screen.
struct Side {
	// The part runs from 0 to 1; `from` and `to` are the places of its ends on the screen.
	Side(float partFrom, float partTo, int texels, float from, float to)
	{
		float begin = partFrom * texels, end = partTo * texels;
		step = (end - begin) / (to - from);
		start = begin + (0.5f - from) * step - 0.5f;
		lowest = std::clamp(int(std::floor(std::min(begin, end) + 0.01f)), 0, texels - 1);
		highest = std::clamp(int(std::ceil(std::max(begin, end) - 0.01f)) - 1, lowest, texels - 1);
	}

	// The texel for a pixel, and the share of the next texel in 256 parts.
	int At(int pixel, int &share) const
	{
		float place = std::clamp(start + pixel * step, float(lowest), float(highest));
		int fixed = int(place * 256 + 0.5f);
		share = fixed & 255;
		return fixed >> 8;
	}

	float start, step;
	int lowest, highest;
};

void PaintUpright(const Quad &quad, const Pixels &source, Pixels &target, const PixelArea &clip, const Factor &factor)
{
	const float left = quad.corners[0].x, right = quad.corners[1].x;
	const float top = target.height - quad.corners[3].y, bottom = target.height - quad.corners[0].y;
	const auto [lowest, highest] = std::minmax(quad.corners[0].y, quad.corners[3].y);
	const PixelArea area =
		Common(clip, PixelArea({std::min(left, right), lowest, std::max(left, right), highest}, target.height));
	if (area.Empty())
		return;
	const int width = area.right - area.left;

	const Side across(quad.part.left, quad.part.right, source.width, left, right);
	const Side down(1 - quad.part.top, 1 - quad.part.bottom, source.height, top, bottom);
	Workspace &work = Work(width, source.width);
	Sample *columns = work.columns.data();
	bool isCopy = true;
	int first = source.width, last = 0;
	for (int x = 0; x < width; x++) {
		int share;
		int index = across.At(area.left + x, share);
		auto next = std::uint16_t(share), here = std::uint16_t(256 - share);
		columns[x] = {Parts{here, here, here, here, next, next, next, next}, index};
		isCopy &= share == 0 && index == columns[0].index + x;
		first = std::min(first, index);
		last = std::max(last, index);
	}
	last = std::min(last + 1, across.highest);

	for (int y = area.top; y < area.bottom; y++) {
		int share;
		int index = down.At(y, share);
		const std::uint32_t *row = &source.data[std::size_t(index) * source.width];
		const std::uint32_t *line = row + columns[0].index;
		if (share != 0 || !isCopy) {
			const std::uint32_t *next = index < down.highest ? row + source.width : row;
			std::uint32_t *mixed = work.mixed.data();
			Parts shareOfNext = All(share), shareOfRow = All(256 - share);
			int x = first;
			for (; x + 2 <= last + 1; x += 2)
				Store(mixed + x, (Load(row + x) * shareOfRow + Load(next + x) * shareOfNext + 128) >> 8);
			if (x == last) {
				std::uint32_t one[2] = {row[x], 0}, other[2] = {next[x], 0};
				Store(one, (Load(one) * shareOfRow + Load(other) * shareOfNext + 128) >> 8);
				mixed[x] = one[0];
			}
			mixed[last + 1] = mixed[last];
			line = mixed + columns[0].index;
		}
		if (!isCopy) {
			const std::uint32_t *mixed = work.mixed.data();
			std::uint32_t *stretched = work.line.data();
			for (int x = 0; x < width; x += 2) {
				const Sample &one = columns[x], &two = columns[std::min(x + 1, width - 1)];
				Parts a = Load(mixed + one.index) * one.weights;
				Parts b = Load(mixed + two.index) * two.weights;
				Parts heres = __builtin_shuffle(a, b, Parts{0, 1, 2, 3, 8, 9, 10, 11});
				Parts nexts = __builtin_shuffle(a, b, Parts{4, 5, 6, 7, 12, 13, 14, 15});
				Store(stretched + x, (heres + nexts + 128) >> 8);
			}
			line = stretched;
		}
		Lay(&target.data[std::size_t(y) * target.width + area.left], line, width, factor);
	}
}

// Where a row crosses an edge. Both neighbours of a shared edge get the same answer, so no seam shows.
bool Cross(Vec2 one, Vec2 other, float y, float &x)
{
	if (one.y > other.y || (one.y == other.y && one.x > other.x))
		std::swap(one, other);
	if (y < one.y || y >= other.y)
		return false;
	x = one.x + (y - one.y) * (other.x - one.x) / (other.y - one.y);
	return true;
}

struct Corner {
	Vec2 place; // on the screen, from the top left
	Vec2 texel;
};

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
	std::uint32_t *line = Work(target.width, 0).line.data();
	for (int y = std::max(clip.top, FirstPixel(lowest)); y < bottom; y++) {
		float from = 1e6f, to = -1e6f, x;
		for (int i = 0; i < 3; i++) {
			if (Cross(corners[i].place, corners[(i + 1) % 3].place, y + 0.5f, x)) {
				from = std::min(from, x);
				to = std::max(to, x);
			}
		}
		const int left = std::max(clip.left, FirstPixel(from)), right = std::min(clip.right, FirstPixel(to));
		if (left >= right)
			continue;
		Vec2 texel = corners[0].texel + across * (left + 0.5f - corners[0].place.x) +
					 down * (y + 0.5f - corners[0].place.y) - 0.5f;
		for (int i = 0; i < right - left; i++, texel += across) {
			int u = int(std::clamp(texel.x, float(texels.left), float(texels.right)) * 256);
			int v = int(std::clamp(texel.y, float(texels.top), float(texels.bottom)) * 256);
			const std::uint32_t *row = &source.data[std::size_t(v >> 8) * source.width];
			const std::uint32_t *next = v >> 8 < texels.bottom ? row + source.width : row;
			const int here = u >> 8, beside = std::min(here + 1, texels.right);
			const std::uint32_t upper[2] = {row[here], row[beside]}, lower[2] = {next[here], next[beside]};
			Parts mixed = (Load(upper) * All(256 - (v & 255)) + Load(lower) * All(v & 255) + 128) >> 8;
			auto second = std::uint16_t(u & 255), first = std::uint16_t(256 - second);
			mixed *= Parts{first, first, first, first, second, second, second, second};
			mixed = (mixed + __builtin_shuffle(mixed, Parts{4, 5, 6, 7, 0, 1, 2, 3}) + 128) >> 8;
			std::uint32_t pixels[2];
			Store(pixels, mixed);
			line[i] = pixels[0];
		}
		Lay(&target.data[std::size_t(y) * target.width + left], line, right - left, factor);
	}
}

void PaintTurned(const Quad &quad, const Pixels &source, Pixels &target, const PixelArea &clip, const Factor &factor)
{
	const Side across(quad.part.left, quad.part.right, source.width, 0, 1);
	const Side down(1 - quad.part.top, 1 - quad.part.bottom, source.height, 0, 1);
	PixelArea texels;
	texels.left = across.lowest;
	texels.top = down.lowest;
	texels.right = across.highest;
	texels.bottom = down.highest;
	const float left = quad.part.left * source.width, right = quad.part.right * source.width;
	const float top = (1 - quad.part.top) * source.height, bottom = (1 - quad.part.bottom) * source.height;
	auto place = [&](int i) { return Vec2(quad.corners[i].x, target.height - quad.corners[i].y); };
	const Corner corners[4] = {
		{place(0), {left, bottom}}, {place(1), {right, bottom}}, {place(2), {right, top}}, {place(3), {left, top}}};
	PaintTriangle({corners[0], corners[1], corners[2]}, texels, source, target, clip, factor);
	PaintTriangle({corners[0], corners[2], corners[3]}, texels, source, target, clip, factor);
}

bool IsUpright(const Quad &quad)
{
	const Vec2(&c)[4] = quad.corners;
	auto near = [](float one, float other) { return std::abs(one - other) < 0.01f; };
	return near(c[0].y, c[1].y) && near(c[2].y, c[3].y) && near(c[0].x, c[3].x) && near(c[1].x, c[2].x);
}

}

void SoftwareCanvas::Begin(int width, int height, Color background)
{
	mTarget.width = width;
	mTarget.height = height;
	auto part = [](float value) { return std::uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
	mTarget.data.assign(std::size_t(width) * height,
		part(background.a) << 24 | part(background.r) << 16 | part(background.g) << 8 | part(background.b));
}

void SoftwareCanvas::Paint(const Quad *quads, int count, const Rect &clip)
{
	const PixelArea area = Common(PixelArea(clip, mTarget.height),
		PixelArea({0, 0, float(mTarget.width), float(mTarget.height)}, mTarget.height));
	if (area.Empty())
		return;
	for (const Quad *quad = quads; quad != quads + count; quad++) {
		const Pixels &source = ImageForSizeOf(*quad).Get();
		if (IsUpright(*quad))
			PaintUpright(*quad, source, mTarget, area, Factor(quad->factor));
		else
			PaintTurned(*quad, source, mTarget, area, Factor(quad->factor));
	}
}
