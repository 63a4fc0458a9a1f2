#pragma once

#include "engine/FieldText.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class TextureImage;
struct Pixels;

// A picture that can be drawn. This is a handle: copies are cheap and share the picture, which is freed with the last.
// Name and size are known at once; the pixels are unpacked only when they are needed.
class Texture {
public:
	Texture() = default;

	// Makes a texture from a PNG, JPEG or WebP file. Returns an empty one, and logs an error, when the bytes are none
	// of them.
	static Texture FromFile(const std::string &name, std::string bytes);
	static Texture FromPixels(const std::string &name, Pixels pixels);
	// Makes a texture from two files: colours in one, alpha (as grey) in the other.
	static Texture FromColorAndAlpha(const Texture &colors, const Texture &alpha);

	explicit operator bool() const { return mImage != nullptr; }
	bool operator==(const Texture &) const = default;

	const std::string &Name() const;
	int Width() const;
	int Height() const;

	// The function that finds the texture that a template names. It is set once at the start.
	using Source = std::function<Texture(std::string_view name)>;
	static void SetSource(Source source);
	static Texture Find(std::string_view name);

	// Returns the picture behind this handle, for the drawing code, or null.
	TextureImage *Image() const { return mImage.get(); }

private:
	explicit Texture(std::shared_ptr<TextureImage> image);

	std::shared_ptr<TextureImage> mImage;
};

template <>
struct FieldText<Texture> {
	static void Read(Texture &field, std::string_view text, FieldReader &);
};
