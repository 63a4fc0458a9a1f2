#include "engine/draw/Texture.h"

#include "engine/Log.h"
#include "engine/draw/TextureImage.h"

#include <optional>
#include <string_view>

namespace {

constexpr int LargestSide = 16384;

Texture::Source textureSource;

struct Size {
	int width, height;
};

std::uint32_t BigEndian(std::string_view bytes, std::size_t at, int length)
{
	std::uint32_t value = 0;
	for (int i = 0; i < length; i++)
		value = value << 8 | std::uint8_t(bytes[at + i]);
	return value;
}

// A PNG file begins with its mark, and the size stands at a fixed place after it.
std::optional<Size> SizeOfPng(std::string_view bytes)
{
	if (bytes.size() < 24 || !bytes.starts_with("\x89PNG\r\n\x1a\n"))
		return {};
	return Size{int(BigEndian(bytes, 16, 4)), int(BigEndian(bytes, 20, 4))};
}

// A JPEG file is a row of parts, of which the one that begins the picture has the size.
std::optional<Size> SizeOfJpeg(std::string_view bytes)
{
	if (!bytes.starts_with("\xff\xd8"))
		return {};
	for (std::size_t at = 2; at + 9 <= bytes.size(); at += 2 + BigEndian(bytes, at + 2, 2)) {
		const std::uint32_t kind = BigEndian(bytes, at, 2);
		if (kind >= 0xffc0 && kind <= 0xffc2)
			return Size{int(BigEndian(bytes, at + 7, 2)), int(BigEndian(bytes, at + 5, 2))};
	}
	return {};
}

// A lossless WebP file has two numbers of 14 bits, the lowest byte first. Each is one less than a side of the picture.
std::optional<Size> SizeOfWebp(std::string_view bytes)
{
	if (bytes.size() < 25 || !bytes.starts_with("RIFF") || bytes.substr(8, 8) != "WEBPVP8L")
		return {};
	std::uint32_t sides = 0;
	for (int i = 3; i >= 0; i--)
		sides = sides << 8 | std::uint8_t(bytes[21 + i]);
	return Size{int(sides & 0x3fff) + 1, int(sides >> 14 & 0x3fff) + 1};
}

std::optional<Size> SizeOf(std::string_view bytes)
{
	std::optional<Size> size = SizeOfPng(bytes);
	if (!size)
		size = SizeOfJpeg(bytes);
	if (!size)
		size = SizeOfWebp(bytes);
	if (!size || size->width <= 0 || size->height <= 0 || size->width > LargestSide || size->height > LargestSide)
		return {};
	return size;
}

}

Texture::Texture(std::shared_ptr<TextureImage> image) : mImage(std::move(image)) {}

Texture Texture::FromFile(const std::string &name, std::string bytes)
{
	std::optional<Size> size = SizeOf(bytes);
	if (!size) {
		LogError("The picture \"" + name + "\" is no PNG, JPEG or WebP file");
		return {};
	}
	auto unpack = [name, bytes = std::make_shared<std::string>(std::move(bytes))] {
		std::string error;
		Pixels pixels = Pixels::FromFile(*bytes, error);
		if (pixels.Empty())
			LogError("The picture \"" + name + "\" is damaged: " + error);
		return pixels;
	};
	auto image = std::make_shared<TextureImage>(name, size->width, size->height, std::move(unpack));
	image->LetGoUnseen();
	return Texture(std::move(image));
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
	textureSource = std::move(newSource);
}

Texture Texture::Find(std::string_view name)
{
	return textureSource ? textureSource(name) : Texture();
}

void FieldText<Texture>::Read(Texture &field, std::string_view text, FieldReader &)
{
	const std::string name = Unquote(text);
	field = Texture::Find(name);
	if (!field && !name.empty() && name != "none")
		throw FieldError("there is no texture \"" + name + "\"");
}
