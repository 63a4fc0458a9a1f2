#pragma once

#include <memory>
#include <string>

class TextureImage;
struct Pixels;

// A picture that can be drawn. This is a handle: copies are cheap and share the picture, which goes with the last of
// them. Name and size are known at once; pixels are unpacked and handed to the graphics card when they are first drawn.
class Texture {
public:
	Texture() = default;

	// None, and one line in the log, when the bytes are no PNG picture.
	static Texture FromPng(const std::string &name, std::string bytes);
	static Texture FromPixels(const std::string &name, Pixels pixels);
	// For pictures that come in two files: colours in one, alpha (as grey) in the other.
	static Texture FromColorAndAlpha(const Texture &colors, const Texture &alpha);

	explicit operator bool() const { return mImage != nullptr; }
	bool operator==(const Texture &) const = default;

	const std::string &Name() const;
	int Width() const;
	int Height() const;

	// What the drawing code works with; null for none.
	TextureImage *Image() const { return mImage.get(); }

private:
	explicit Texture(std::shared_ptr<TextureImage> image);

	std::shared_ptr<TextureImage> mImage;
};
