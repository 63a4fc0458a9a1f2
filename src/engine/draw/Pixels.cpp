#include "engine/draw/Pixels.h"

#include "engine/Log.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::uint32_t Pack(unsigned r, unsigned g, unsigned b, unsigned a)
{
	return a << 24 | r << 16 | g << 8 | b;
}

unsigned Channel(std::uint32_t pixel, int shift)
{
	return pixel >> shift & 255;
}

std::uint32_t MultiplyIn(unsigned r, unsigned g, unsigned b, unsigned a)
{
	return Pack((r * a + 127) / 255, (g * a + 127) / 255, (b * a + 127) / 255, a);
}

unsigned Luminance(std::uint32_t pixel)
{
	return (Channel(pixel, 16) * 77 + Channel(pixel, 8) * 150 + Channel(pixel, 0) * 29 + 128) >> 8;
}

template <class Make>
Pixels Each(const Pixels &from, Make make)
{
	Pixels result{from.width, from.height, std::vector<std::uint32_t>(from.data.size())};
	std::transform(from.data.begin(), from.data.end(), result.data.begin(), make);
	return result;
}

}

Pixels Pixels::FromFile(std::string_view bytes, std::string &error)
{
	// Several threads may unpack at once, so the library has to be initialised before.
	[[maybe_unused]] static const int kinds = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP);
	const char *kind = bytes.starts_with("\xff\xd8") ? "JPG" : bytes.starts_with("RIFF") ? "WEBP" : "PNG";
	SDL_RWops *stream = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
	Surface surface(stream ? IMG_LoadTyped_RW(stream, 1, kind) : nullptr, SDL_FreeSurface);
	// Nearly all pictures have one of these two formats. To convert a large one would take longer than to unpack it.
	const bool isSolid = surface && surface->format->format == SDL_PIXELFORMAT_RGB24;
	if (surface && !isSolid && surface->format->format != SDL_PIXELFORMAT_RGBA32)
		surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
	if (!surface) {
		error = SDL_GetError();
		return {};
	}
	Pixels result{surface->w, surface->h, std::vector<std::uint32_t>(std::size_t(surface->w) * surface->h)};
	for (int y = 0; y < surface->h; y++) {
		const auto *row = static_cast<const std::uint8_t *>(surface->pixels) + std::size_t(y) * surface->pitch;
		std::uint32_t *to = &result.data[std::size_t(y) * surface->w];
		if (isSolid)
			for (int x = 0; x < surface->w; x++, row += 3)
				to[x] = Pack(row[0], row[1], row[2], 255);
		else
			for (int x = 0; x < surface->w; x++, row += 4)
				to[x] = MultiplyIn(row[0], row[1], row[2], row[3]);
	}
	return result;
}

Pixels Pixels::FromRgba(int width, int height, const std::uint8_t *rgba)
{
	Pixels result{width, height, std::vector<std::uint32_t>(std::size_t(width) * height)};
	for (std::uint32_t &pixel : result.data) {
		pixel = MultiplyIn(rgba[0], rgba[1], rgba[2], rgba[3]);
		rgba += 4;
	}
	return result;
}

bool Pixels::SavePng(const std::string &path) const
{
	std::vector<std::uint32_t> plain = data;
	for (std::uint32_t &pixel : plain) {
		unsigned a = Channel(pixel, 24);
		if (a != 0 && a != 255) {
			auto divide = [a](unsigned part) { return std::min(255u, (part * 255 + a / 2) / a); };
			pixel = Pack(divide(Channel(pixel, 16)), divide(Channel(pixel, 8)), divide(Channel(pixel, 0)), a);
		}
	}
	Surface surface(
		SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_ARGB8888),
		SDL_FreeSurface);
	if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0)
		return true;
	LogError("The picture " + path + " cannot be written: " + SDL_GetError());
	return false;
}

Pixels Pixels::Half() const
{
	Pixels result{std::max(1, width / 2), std::max(1, height / 2), {}};
	result.data.reserve(std::size_t(result.width) * result.height);
	for (int y = 0; y < result.height; y++) {
		const std::uint32_t *upper = &data[std::size_t(std::min(2 * y, height - 1)) * width];
		const std::uint32_t *lower = &data[std::size_t(std::min(2 * y + 1, height - 1)) * width];
		for (int x = 0; x < result.width; x++) {
			int left = std::min(2 * x, width - 1), right = std::min(2 * x + 1, width - 1);
			auto mean = [&](int shift) {
				return (Channel(upper[left], shift) + Channel(upper[right], shift) + Channel(lower[left], shift) +
						   Channel(lower[right], shift) + 2) /
					   4;
			};
			result.data.push_back(Pack(mean(16), mean(8), mean(0), mean(24)));
		}
	}
	return result;
}

Pixels Pixels::Grey() const
{
	return Each(*this, [](std::uint32_t pixel) {
		unsigned grey = std::min(Luminance(pixel), Channel(pixel, 24));
		return Pack(grey, grey, grey, Channel(pixel, 24));
	});
}

Pixels Pixels::Silhouette() const
{
	return Each(*this, [](std::uint32_t pixel) {
		unsigned a = Channel(pixel, 24);
		return Pack(a, a, a, a);
	});
}

Pixels Pixels::WithAlphaOf(const Pixels &mask) const
{
	Pixels result = *this;
	for (int y = 0; y < height; y++) {
		for (int x = 0; x < width; x++) {
			std::uint32_t &pixel = result.data[std::size_t(y) * width + x];
			unsigned a = Luminance(mask.At(x * mask.width / width, y * mask.height / height));
			pixel = MultiplyIn(Channel(pixel, 16), Channel(pixel, 8), Channel(pixel, 0), a);
		}
	}
	return result;
}

Pixels Pixels::Grown(float distance) const
{
	if (Empty())
		return {};
	const int reach = int(std::ceil(distance));
	const int newWidth = width + 2 * reach, newHeight = height + 2 * reach;
	// Only alpha, one byte a pixel, so that many pixels are compared at once.
	std::vector<std::uint8_t> from(data.size()), to(std::size_t(newWidth) * newHeight);
	std::ranges::transform(data, from.begin(), [](std::uint32_t pixel) { return pixel >> 24; });
	for (int moveY = -reach; moveY <= reach; moveY++) {
		for (int moveX = -reach; moveX <= reach; moveX++) {
			const float away = std::hypot(float(moveX), float(moveY));
			// The original pixels keep their alpha, even when `distance` is below half a pixel.
			const int share = away == 0 ? 256 : int(std::clamp(distance + 0.5f - away, 0.f, 1.f) * 256);
			if (share == 0)
				continue;
			for (int y = 0; y < height; y++) {
				const std::uint8_t *source = &from[std::size_t(y) * width];
				std::uint8_t *target = &to[std::size_t(y + moveY + reach) * newWidth + moveX + reach];
				for (int x = 0; x < width; x++)
					target[x] = std::max(target[x], std::uint8_t(source[x] * share >> 8));
			}
		}
	}
	Pixels grown{newWidth, newHeight, std::vector<std::uint32_t>(to.size())};
	std::ranges::transform(to, grown.data.begin(), [](std::uint32_t alpha) { return alpha * 0x01010101u; });
	return grown;
}
