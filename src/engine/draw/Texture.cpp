#include "engine/draw/Texture.h"

#include "engine/Log.h"
#include "engine/draw/TextureImage.h"

#include <optional>
#include <string_view>

namespace {

constexpr int LargestSide = 16384;

Texture::Source source;

struct Size {
	int width, height;
};

// A PNG file begins with its mark, and the size stands at a fixed place behind it.
std::optional<Size> SizeOfPng(std::string_view bytes)
{
	constexpr std::string_view mark = "\x89PNG\r\n\x1a\n";
	if (bytes.size() < 24 || bytes.substr(0, mark.size()) != mark)
		return {};
	auto number = [&](int at) {
		std::uint32_t value = 0;
		for (int i = 0; i < 4; i++)
			value = value << 8 | std::uint8_t(bytes[at + i]);
		return value;
	};
	std::uint32_t width = number(16), height = number(20);
	if (width == 0 || height == 0 || width > LargestSide || height > LargestSide)
		return {};
	return Size{int(width), int(height)};
}

}

Texture::Texture(std::shared_ptr<TextureImage> image) : mImage(std::move(image)) {}

Texture Texture::FromPng(const std::string &name, std::string bytes)
{
	std::optional<Size> size = SizeOfPng(bytes);
	if (!size) {
		LogError("The picture \"" + name + "\" is no PNG file");
		return {};
	}
	return Texture(std::make_shared<TextureImage>(name, size->width, size->height, [name, bytes = std::move(bytes)] {
		std::string error;
		Pixels pixels = Pixels::FromPng(bytes, error);
		if (pixels.Empty())
			LogError("The picture \"" + name + "\" is damaged: " + error);
		return pixels;
	}));
}

Texture Texture::FromPixels(const std::string &name, Pixels pixels)
{
	if (pixels.Empty())
		return {};
	int width = pixels.width, height = pixels.height;
	return Texture(std::make_shared<TextureImage>(
		name, width, height, [pixels = std::move(pixels)]() mutable { return std::move(pixels); }));
}

Texture Texture::FromColorAndAlpha(const Texture &colors, const Texture &alpha)
{
	if (!colors || !alpha)
		return colors;
	return Texture(std::make_shared<TextureImage>(colors.Name(), colors.Width(), colors.Height(),
		[colors, alpha] { return colors.Image()->Get().WithAlphaOf(alpha.Image()->Get()); }));
}

const std::string &Texture::Name() const
{
	static const std::string none;
	return mImage ? mImage->name : none;
}

int Texture::Width() const
{
	return mImage ? mImage->width : 0;
}

int Texture::Height() const
{
	return mImage ? mImage->height : 0;
}

void Texture::SetSource(Source newSource)
{
	source = std::move(newSource);
}

Texture Texture::Find(std::string_view name)
{
	return source ? source(name) : Texture();
}

void FieldText<Texture>::Read(Texture &field, std::string_view text, FieldReader &)
{
	const std::string name = Unquote(text);
	field = Texture::Find(name);
	if (!field && !name.empty() && name != "none")
		throw FieldError("there is no texture \"" + name + "\"");
}
