#pragma once

#include "engine/Bundle.h"
#include "packer/Picture.h"

#include <string>
#include <vector>

namespace packer {

struct NamedPicture {
	std::string name;
	const Picture *picture = nullptr;
	int left = 0, right = 0, top = 0, bottom = 0; // borders in pixels
};

// The width of the widest picture that fits, in pixels. It makes the texture about as wide as high: many graphics cards
// take no side of more than 4096 pixels.
constexpr int WidestOnShelf = 3068;

// Packs many small pictures into one large texture, and notes in `atlas` where each lies.
Picture LayOnShelves(const std::vector<NamedPicture> &pictures, SpriteAtlas &atlas);

}
