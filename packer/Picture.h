#pragma once

#include "packer/Shape.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct SDL_Surface;
struct SDL_RWops;

namespace packer {

// The channels run from 0 to 1; the colours are premultiplied with alpha.
struct Pixel {
	float r = 0, g = 0, b = 0, a = 0;
};
inline Pixel operator*(Pixel pixel, float factor)
{
	return {pixel.r * factor, pixel.g * factor, pixel.b * factor, pixel.a * factor};
}
inline Pixel operator+(Pixel one, Pixel other)
{
	return {one.r + other.r, one.g + other.g, one.b + other.b, one.a + other.a};
}
inline Pixel Mix(Pixel one, Pixel other, float part)
{
	return one * (1 - part) + other * part;
}

// The rounded rim of a solid thing, in the light that comes from above and a little from the left.
struct Rim {
	float width = 0;    // from where the edge ends to where the thing is flat
	float strength = 1; // of light and shade
	float shine = 0;    // how much of the light it mirrors
	bool isSunken = false;

	// The colour at `depth` pixels from the edge, where `outX` and `outY` point out of the thing.
	Pixel Light(Pixel color, float depth, float outX, float outY) const;
};

// The colour that #rrggbb or #rrggbbaa stands for.
std::optional<Pixel> HexColor(const std::string &word);

// How a shape is filled.
struct Paint {
	Pixel top, bottom;   // the fill, from one to the other
	float edgeWidth = 0; // a line along the inside of the shape's border
	Pixel edge;
	float blur = 0; // how far the border is smeared, for shadows and glows
	Rim rim;
};

// How a picture is laid into another one.
struct Stamp {
	float x = 0, y = 0; // where its centre comes to lie
	float width = 0, height = 0;
	float turn = 0; // degrees, clockwise
	bool isMirrored = false;
	float fade = 1;  // what is left of its alpha
	float hue = 0;   // degrees by which the colours are turned
	float vivid = 1; // 0 is grey
	float light = 1; // above 1 towards white, below 1 towards black
	Pixel tint;      // mixed in as strongly as its alpha says
};

// A picture that is being drawn. Points count from the top left corner.
class Picture {
public:
	Picture(int width = 0, int height = 0) : mWidth(width), mHeight(height), mPixels(width * height) {}

	int Width() const { return mWidth; }
	int Height() const { return mHeight; }
	Pixel &At(int x, int y) { return mPixels[y * mWidth + x]; }
	const Pixel &At(int x, int y) const { return mPixels[y * mWidth + x]; }

	void Draw(const Shape &shape, const Paint &paint);
	void Draw(const Picture &other, const Stamp &stamp);
	// Puts another picture here, with its upper left corner at this place.
	void Lay(const Picture &other, int left, int top);
	// Puts a border of one colour around and under what is there already.
	void Outline(float width, Pixel color);
	// Puts a blurred copy in one colour under what is there already.
	void Shadow(float x, float y, float blur, Pixel color);
	// Puts another picture of the same size under what is there already.
	void PutUnder(const Picture &other);
	// Returns the smallest area that holds everything visible.
	Area Seen() const;
	// Returns the part of the picture in an area.
	Picture Part(const Area &area) const;
	// The blurred picture: Blurred has only its alpha, Smeared also its colours.
	Picture Blurred(float radius) const;
	Picture Smeared(float radius) const;
	// The colour at a point between pixels; transparent outside the picture.
	Pixel Sample(float x, float y) const;

	std::string ToPng() const;
	// Returns a file for the game, as small as possible: a JPEG file for a large opaque picture, which takes a tenth of
	// the space, otherwise a nearly lossless WebP file.
	std::string ToFile() const;
	std::string ToWebp() const;
	// Takes ownership of the surface.
	static Picture FromSurface(SDL_Surface *taken);

private:
	void PutUnder(const std::vector<float> &mask, Pixel color);
	std::vector<std::uint8_t> Bytes() const;
	std::string Encoded(int (*save)(SDL_Surface *, SDL_RWops *)) const;

	int mWidth, mHeight;
	std::vector<Pixel> mPixels;
};

// Blurs numbers that are stored row by row, as the pixels of a picture are.
void Blur(std::vector<float> &values, int width, int height, float blur);

}
