#include "packer/Picture.h"

#include "packer/Chance.h"

#include <SDL_image.h>
#include <algorithm>
#include <bit>
#include <charconv>
#include <climits>
#include <cmath>
#include <memory>
#include <numbers>
#include <stdexcept>
#include <webp/encode.h>

namespace packer {

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
constexpr float degree = std::numbers::pi_v<float> / 180;

// Rounds a number that is not negative. std::lround would be a function call for each part of each pixel.
int NearestWhole(double number)
{
	return int(number + 0.5);
}

// How much of a pixel lies inside a border at this distance.
float Coverage(float distance, float blur)
{
	float width = std::max(0.5f, blur);
	float part = std::clamp((width - distance) / (2 * width), 0.0f, 1.0f);
	return blur > 0 ? part * part * (3 - 2 * part) : part;
}

void Over(Pixel &below, Pixel above)
{
	below = above + below * (1 - above.a);
}

// Turns the hue about the grey axis, then changes saturation and brightness, and tints.
Pixel Recolor(Pixel pixel, const Stamp &stamp)
{
	if (pixel.a <= 0)
		return pixel;
	if (stamp.hue != 0) {
		float cosine = std::cos(stamp.hue * degree), sine = std::sin(stamp.hue * degree);
		float third = (1 - cosine) / 3, root = sine / std::sqrt(3.0f);
		Pixel p = pixel;
		pixel.r = std::clamp(p.r * (cosine + third) + p.g * (third - root) + p.b * (third + root), 0.0f, p.a);
		pixel.g = std::clamp(p.r * (third + root) + p.g * (cosine + third) + p.b * (third - root), 0.0f, p.a);
		pixel.b = std::clamp(p.r * (third - root) + p.g * (third + root) + p.b * (cosine + third), 0.0f, p.a);
	}
	if (stamp.vivid != 1) {
		float grey = pixel.r * 0.3f + pixel.g * 0.59f + pixel.b * 0.11f;
		auto move = [&](float part) { return std::clamp(grey + (part - grey) * stamp.vivid, 0.0f, pixel.a); };
		pixel = {move(pixel.r), move(pixel.g), move(pixel.b), pixel.a};
	}
	if (stamp.light > 1)
		pixel = Mix(pixel, {pixel.a, pixel.a, pixel.a, pixel.a}, stamp.light - 1);
	else if (stamp.light < 1)
		pixel = {pixel.r * stamp.light, pixel.g * stamp.light, pixel.b * stamp.light, pixel.a};
	if (stamp.tint.a > 0) {
		Pixel full = stamp.tint * (pixel.a / stamp.tint.a);
		pixel = Mix(pixel, full, stamp.tint.a);
	}
	return pixel * stamp.fade;
}

// The two pixels of a row or column between which a sample lies, and how near it is to the second one.
struct SamplePoint {
	int first;
	float part;
};

// Returns the samples for the pixels `from` to `to` of a row or column, in another picture that lies on it with its
// middle at `middle`.
std::vector<SamplePoint> SamplePoints(int from, int to, int samples, float middle, float scale, int otherSize)
{
	std::vector<SamplePoint> points;
	points.reserve((to - from) * samples);
	for (int i = from; i < to; i++) {
		for (int k = 0; k < samples; k++) {
			const float place = (i + (k + 0.5f) / samples - middle) * scale + otherSize / 2.0f - 0.5f;
			const int first = Floor(place);
			points.push_back({first, place - first});
		}
	}
	return points;
}

// The samples of a picture that is drawn onto another one without a turn, summed up for each pixel there. Each row of
// the picture is interpolated horizontally only once, for all samples above and below it.
class StraightSamples {
public:
	StraightSamples(
		const Picture &picture, int samples, std::vector<SamplePoint> columns, std::vector<SamplePoint> rows)
		: mPicture(picture), mSamples(samples), mColumns(std::move(columns)), mRows(std::move(rows)),
		  mSums(mColumns.size() / samples)
	{
	}

	const std::vector<Pixel> &NextRow()
	{
		std::ranges::fill(mSums, Pixel{});
		for (int i = 0; i < mSamples; i++) {
			const SamplePoint &row = mRows[mNext++];
			const Pixel *above = Mixed(row.first), *below = Mixed(row.first + 1);
			for (Pixel &sum : mSums)
				for (int k = 0; k < mSamples; k++)
					sum = sum + Mix(*above++, *below++, row.part);
		}
		return mSums;
	}

private:
	const Pixel *Mixed(int row)
	{
		// Two rows are needed at a time, an even and an odd one.
		MixedRow &mixed = mMixed[row & 1];
		if (mixed.row == row)
			return mixed.pixels.data();
		mixed.row = row;
		mixed.pixels.assign(mColumns.size(), {});
		if (row >= 0 && row < mPicture.Height())
			for (std::size_t i = 0; i < mColumns.size(); i++)
				mixed.pixels[i] =
					Mix(PixelAt(mColumns[i].first, row), PixelAt(mColumns[i].first + 1, row), mColumns[i].part);
		return mixed.pixels.data();
	}
	Pixel PixelAt(int x, int y) const { return x >= 0 && x < mPicture.Width() ? mPicture.At(x, y) : Pixel{}; }

	struct MixedRow {
		int row = INT_MIN;
		std::vector<Pixel> pixels;
	};
	const Picture &mPicture;
	int mSamples;
	std::vector<SamplePoint> mColumns, mRows;
	std::size_t mNext = 0; // the next one of mRows
	MixedRow mMixed[2];
	std::vector<Pixel> mSums;
};

}

// Three box blurs in a row come close to a Gaussian blur.
void Blur(std::vector<float> &values, int width, int height, float blur)
{
	const int radius = std::max(1, int(std::lround(blur / 2)));
	const float share = 1.0f / (2 * radius + 1);
	std::vector<float> copy(values.size()), sums(width);
	for (int pass = 0; pass < 3; pass++) {
		for (int row = 0; row < height; row++) {
			const float *from = &values[std::size_t(row) * width];
			float *to = &copy[std::size_t(row) * width], sum = 0;
			for (int i = -radius; i < width; i++) {
				sum += i + radius < width ? from[i + radius] : 0;
				sum -= i - radius - 1 >= 0 ? from[i - radius - 1] : 0;
				if (i >= 0)
					to[i] = sum * share;
			}
		}
		// The columns are summed up for whole rows at once, as the pixels lie in memory.
		std::ranges::fill(sums, 0.0f);
		for (int i = -radius; i < height; i++) {
			if (i + radius < height)
				for (int x = 0; x < width; x++)
					sums[x] += copy[std::size_t(i + radius) * width + x];
			if (i - radius - 1 >= 0)
				for (int x = 0; x < width; x++)
					sums[x] -= copy[std::size_t(i - radius - 1) * width + x];
			if (i >= 0)
				for (int x = 0; x < width; x++)
					values[std::size_t(i) * width + x] = sums[x] * share;
		}
	}
}

std::optional<Pixel> HexColor(const std::string &word)
{
	std::uint32_t digits = 0;
	if ((word.size() != 7 && word.size() != 9) || word[0] != '#')
		return {};
	const auto [end, error] = std::from_chars(word.data() + 1, word.data() + word.size(), digits, 16);
	if (error != std::errc() || end != word.data() + word.size())
		return {};
	if (word.size() == 7)
		digits = digits << 8 | 0xff;
	const float alpha = (digits & 0xff) / 255.0f;
	const Pixel full{(digits >> 24) / 255.0f, (digits >> 16 & 0xff) / 255.0f, (digits >> 8 & 0xff) / 255.0f, 1};
	return full * alpha;
}

void Picture::Draw(const Shape &shape, const Paint &paint)
{
	const float reach = std::max(0.5f, paint.blur);
	const Area area = shape.GetArea().Wider(reach);
	const int left = std::max(0, int(area.left)), right = std::min(mWidth, int(std::ceil(area.right)));
	const int highest = std::max(0, int(area.top)), lowest = std::min(mHeight, int(std::ceil(area.bottom)));
	if (left >= right || highest >= lowest)
		return;
	// The fill runs from the top of the shape to its bottom, so the first step finds the rows that the shape covers.
	const int width = right - left;
	std::vector<float> distances(width * (lowest - highest));
	int top = lowest, bottom = -1;
	for (int y = highest; y < lowest; y++) {
		for (int x = left; x < right; x++) {
			const float distance = distances[(y - highest) * width + x - left] = shape(x + 0.5f, y + 0.5f);
			if (distance < reach) {
				top = std::min(top, y);
				bottom = y;
			}
		}
	}
	for (int y = top; y <= bottom; y++) {
		const Pixel fill = Mix(paint.top, paint.bottom, bottom > top ? float(y - top) / (bottom - top) : 0);
		for (int x = left; x < right; x++) {
			const float distance = distances[(y - highest) * width + x - left];
			if (distance >= reach)
				continue;
			Pixel color = fill;
			const float inner = distance + paint.edgeWidth;
			if (paint.edgeWidth > 0)
				color = Mix(paint.edge, fill, Coverage(inner, 0));
			if (paint.rim.width > 0 && inner < 0.5f && -inner < paint.rim.width) {
				const float slopeX = shape(x + 1.0f, y + 0.5f) - shape(x, y + 0.5f);
				const float slopeY = shape(x + 0.5f, y + 1.0f) - shape(x + 0.5f, y);
				const Pixel lit = paint.rim.Light(color, std::max(0.0f, -inner), slopeX, slopeY);
				color = Mix(color, lit, Coverage(inner, 0));
			}
			Over(At(x, y), color * Coverage(distance, paint.blur));
		}
	}
}

void Picture::Draw(const Picture &other, const Stamp &stamp)
{
	float cosine = std::cos(stamp.turn * degree), sine = std::sin(stamp.turn * degree);
	float scaleX = other.Width() / stamp.width, scaleY = other.Height() / stamp.height;
	// Half the size of what the other picture covers, with a soft border of half a pixel around it.
	const float wide = stamp.width + 1 / scaleX, high = stamp.height + 1 / scaleY;
	const float reachX = (std::abs(cosine) * wide + std::abs(sine) * high) / 2 + 1;
	const float reachY = (std::abs(sine) * wide + std::abs(cosine) * high) / 2 + 1;
	const int left = std::max(0, int(stamp.x - reachX)), right = std::min<int>(mWidth, stamp.x + reachX + 1);
	const int top = std::max(0, int(stamp.y - reachY)), bottom = std::min<int>(mHeight, stamp.y + reachY + 1);
	if (left >= right || top >= bottom)
		return;
	// The more the other picture is shrunk, the more samples a pixel needs.
	const int samples = std::clamp(int(std::ceil(std::max(scaleX, scaleY) * 1.5f)), 2, 8);
	auto cover = [&](int x, int y, const Pixel &sum) {
		if (sum.a > 0)
			Over(At(x, y), Recolor(sum * (1.0f / (samples * samples)), stamp));
	};
	if (stamp.turn == 0) {
		const float across = stamp.isMirrored ? -scaleX : scaleX;
		StraightSamples from(other, samples, SamplePoints(left, right, samples, stamp.x, across, other.Width()),
			SamplePoints(top, bottom, samples, stamp.y, scaleY, other.Height()));
		for (int y = top; y < bottom; y++) {
			const std::vector<Pixel> &sums = from.NextRow();
			for (int x = left; x < right; x++)
				cover(x, y, sums[x - left]);
		}
		return;
	}
	for (int y = top; y < bottom; y++) {
		for (int x = left; x < right; x++) {
			Pixel sum;
			for (int i = 0; i < samples * samples; i++) {
				float dx = x + (i % samples + 0.5f) / samples - stamp.x;
				float dy = y + (i / samples + 0.5f) / samples - stamp.y;
				float u = (dx * cosine + dy * sine) * scaleX;
				float v = (dy * cosine - dx * sine) * scaleY;
				sum = sum + other.Sample((stamp.isMirrored ? -u : u) + other.Width() / 2.0f, v + other.Height() / 2.0f);
			}
			cover(x, y, sum);
		}
	}
}

void Picture::Lay(const Picture &other, int left, int top)
{
	for (int y = std::max(0, -top); y < std::min(other.mHeight, mHeight - top); y++)
		for (int x = std::max(0, -left); x < std::min(other.mWidth, mWidth - left); x++)
			Over(At(left + x, top + y), other.At(x, y));
}

Pixel Picture::Sample(float x, float y) const
{
	x -= 0.5f;
	y -= 0.5f;
	const int left = Floor(x), top = Floor(y);
	const float part = x - left;
	if (left >= 0 && top >= 0 && left + 1 < mWidth && top + 1 < mHeight) {
		const Pixel *above = &At(left, top), *below = above + mWidth;
		return Mix(Mix(above[0], above[1], part), Mix(below[0], below[1], part), y - top);
	}
	if (left < -1 || top < -1 || left >= mWidth || top >= mHeight)
		return {};
	auto at = [this](int column, int row) {
		return column < 0 || row < 0 || column >= mWidth || row >= mHeight ? Pixel{} : At(column, row);
	};
	return Mix(
		Mix(at(left, top), at(left + 1, top), part), Mix(at(left, top + 1), at(left + 1, top + 1), part), y - top);
}

void Picture::Outline(float width, Pixel color)
{
	std::vector<float> mask(mPixels.size());
	int reach = int(std::ceil(width));
	for (int y = 0; y < mHeight; y++) {
		for (int x = 0; x < mWidth; x++) {
			float alpha = At(x, y).a;
			if (alpha <= 0)
				continue;
			for (int row = std::max(0, y - reach); row <= std::min(mHeight - 1, y + reach); row++) {
				for (int column = std::max(0, x - reach); column <= std::min(mWidth - 1, x + reach); column++) {
					float &there = mask[row * mWidth + column];
					if (there < alpha)
						there = std::max(there, alpha * Coverage(std::sqrt(SquareOf(column - x, row - y)) - width, 0));
				}
			}
		}
	}
	PutUnder(mask, color);
}

void Picture::Shadow(float x, float y, float blur, Pixel color)
{
	std::vector<float> mask(mPixels.size());
	for (int row = 0; row < mHeight; row++)
		for (int column = 0; column < mWidth; column++)
			mask[row * mWidth + column] = Sample(column + 0.5f - x, row + 0.5f - y).a;
	if (blur > 0)
		Blur(mask, mWidth, mHeight, blur);
	PutUnder(mask, color);
}

Picture Picture::Blurred(float radius) const
{
	std::vector<float> mask(mPixels.size());
	for (std::size_t i = 0; i < mask.size(); i++)
		mask[i] = mPixels[i].a;
	Blur(mask, mWidth, mHeight, radius);
	Picture blurred(mWidth, mHeight);
	for (std::size_t i = 0; i < mask.size(); i++)
		blurred.mPixels[i].a = mask[i];
	return blurred;
}

Picture Picture::Smeared(float radius) const
{
	Picture smeared(mWidth, mHeight);
	std::vector<float> part(mPixels.size());
	for (const auto member : {&Pixel::r, &Pixel::g, &Pixel::b, &Pixel::a}) {
		for (std::size_t i = 0; i < part.size(); i++)
			part[i] = mPixels[i].*member;
		Blur(part, mWidth, mHeight, radius);
		for (std::size_t i = 0; i < part.size(); i++)
			smeared.mPixels[i].*member = part[i];
	}
	return smeared;
}

void Picture::PutUnder(const std::vector<float> &mask, Pixel color)
{
	for (std::size_t i = 0; i < mPixels.size(); i++)
		mPixels[i] = mPixels[i] + color * (mask[i] * (1 - mPixels[i].a));
}

void Picture::PutUnder(const Picture &other)
{
	for (std::size_t i = 0; i < mPixels.size(); i++)
		mPixels[i] = mPixels[i] + other.mPixels[i] * (1 - mPixels[i].a);
}

Area Picture::Seen() const
{
	int left = mWidth, top = mHeight, right = 0, bottom = 0;
	for (int y = 0; y < mHeight; y++) {
		for (int x = 0; x < mWidth; x++) {
			if (At(x, y).a < 0.02f)
				continue;
			left = std::min(left, x);
			right = std::max(right, x + 1);
			top = std::min(top, y);
			bottom = y + 1;
		}
	}
	if (left >= right)
		return {};
	return {float(left), float(top), float(right), float(bottom)};
}

Picture Picture::Part(const Area &area) const
{
	Picture part(int(area.right) - int(area.left), int(area.bottom) - int(area.top));
	for (int y = 0; y < part.mHeight; y++)
		for (int x = 0; x < part.mWidth; x++)
			part.At(x, y) = At(int(area.left) + x, int(area.top) + y);
	return part;
}

std::string Picture::ToPng() const
{
	return Encoded([](SDL_Surface *surface, SDL_RWops *stream) { return IMG_SavePNG_RW(surface, stream, 0); });
}

std::string Picture::ToFile() const
{
	constexpr int quality = 78;
	constexpr std::size_t large = 200 * 200;
	if (mPixels.size() < large || std::ranges::any_of(mPixels, [](const Pixel &pixel) { return pixel.a < 0.998f; }))
		return ToWebp();
	return Encoded([](SDL_Surface *surface, SDL_RWops *stream) { return IMG_SaveJPG_RW(surface, stream, 0, quality); });
}

std::string Picture::ToWebp() const
{
	constexpr int effort = 4; // of 9
	WebPConfig config;
	WebPPicture picture;
	WebPMemoryWriter writer;
	WebPMemoryWriterInit(&writer);
	const std::vector<std::uint8_t> bytes = Bytes();
	bool isWritten = WebPConfigInit(&config) && WebPConfigLosslessPreset(&config, effort) && WebPPictureInit(&picture);
	if (isWritten) {
		config.near_lossless = 40; // of 100: nobody sees the difference
		picture.use_argb = 1;
		picture.width = mWidth;
		picture.height = mHeight;
		picture.writer = WebPMemoryWrite;
		picture.custom_ptr = &writer;
		isWritten = WebPPictureImportRGBA(&picture, bytes.data(), mWidth * 4) && WebPEncode(&config, &picture);
		WebPPictureFree(&picture);
	}
	std::string file(reinterpret_cast<const char *>(writer.mem), writer.size);
	WebPMemoryWriterClear(&writer);
	if (!isWritten)
		throw std::runtime_error("a picture cannot be written: it is " + std::to_string(mWidth) + " by " +
								 std::to_string(mHeight) + " pixels");
	return file;
}

// Four bytes a pixel, not premultiplied.
std::vector<std::uint8_t> Picture::Bytes() const
{
	std::vector<std::uint8_t> bytes;
	bytes.reserve(mPixels.size() * 4);
	for (const Pixel &pixel : mPixels) {
		const int alpha = std::clamp(NearestWhole(pixel.a * 255), 0, 255);
		// The more transparent a pixel is, the fewer shades can be told apart. Coarser steps compress better.
		const int step = alpha == 0 ? 256 : std::max(2, int(std::bit_floor(255u / unsigned(alpha))));
		const float factor = pixel.a > 0 ? 255 / pixel.a / step : 0;
		for (const float part : {pixel.r, pixel.g, pixel.b})
			bytes.push_back(std::uint8_t(std::clamp(NearestWhole(part * factor) * step, 0, 255)));
		bytes.push_back(std::uint8_t(alpha));
	}
	return bytes;
}

std::string Picture::Encoded(int (*save)(SDL_Surface *, SDL_RWops *)) const
{
	std::vector<std::uint8_t> bytes = Bytes();
	Surface surface(
		SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), mWidth, mHeight, 32, mWidth * 4, SDL_PIXELFORMAT_RGBA32),
		SDL_FreeSurface);
	std::string file(bytes.size() + 65536, '\0');
	SDL_RWops *stream = SDL_RWFromMem(file.data(), int(file.size()));
	const bool isWritten = surface && save(surface.get(), stream) == 0;
	file.resize(SDL_RWtell(stream));
	file.shrink_to_fit(); // the packer keeps all files until it writes them
	SDL_RWclose(stream);
	if (!isWritten)
		throw std::runtime_error("a picture cannot be written: " + std::string(SDL_GetError()));
	return file;
}

Picture Picture::FromSurface(SDL_Surface *taken)
{
	Surface given(taken, SDL_FreeSurface);
	Surface surface(
		given ? SDL_ConvertSurfaceFormat(given.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr, SDL_FreeSurface);
	if (!surface)
		throw std::runtime_error("a picture cannot be read: " + std::string(SDL_GetError()));
	Picture picture(surface->w, surface->h);
	for (int y = 0; y < surface->h; y++) {
		const auto *row = static_cast<const std::uint8_t *>(surface->pixels) + y * surface->pitch;
		for (int x = 0; x < surface->w; x++, row += 4) {
			float alpha = row[3] / 255.0f;
			picture.At(x, y) = {row[0] / 255.0f * alpha, row[1] / 255.0f * alpha, row[2] / 255.0f * alpha, alpha};
		}
	}
	return picture;
}

}
