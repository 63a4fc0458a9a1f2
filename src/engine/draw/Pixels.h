#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A picture in memory: rows from the top, one number 0xAARRGGBB a pixel, colours premultiplied by alpha. That is the
// form in which pictures can be scaled and laid over each other without dark edges.
struct Pixels {
	int width = 0;
	int height = 0;
	std::vector<std::uint32_t> data;

	// Reads a PNG, JPEG or WebP file. Returns an empty picture when the bytes are none of them; `error` then says why.
	static Pixels FromFile(std::string_view bytes, std::string &error);
	// Takes four bytes a pixel: red, green, blue and alpha, which is not premultiplied.
	static Pixels FromRgba(int width, int height, const std::uint8_t *rgba);
	bool SavePng(const std::string &path) const;

	bool Empty() const { return data.empty(); }
	std::uint32_t At(int x, int y) const { return data[std::size_t(y) * width + x]; }

	// Return changed copies. TextureImage makes the first three once, and keeps them.
	Pixels Half() const;       // half as wide and high, for drawing small
	Pixels Grey() const;       // without colour
	Pixels Silhouette() const; // white wherever there was something
	Pixels WithAlphaOf(const Pixels &mask) const;
	// Returns a picture that is white wherever something lies within this distance. It is larger by as much on each
	// side, rounded up.
	Pixels Grown(float distance) const;
};
