#pragma once

#include "engine/Math.h"
#include "engine/draw/Texture.h"

#include <string>
#include <string_view>
#include <unordered_map>

// The edges of a sprite that keep their size when it is stretched, in pixels of the texture.
struct SpriteBorder {
	float left = 0, bottom = 0, right = 0, top = 0;
};

// One picture of an atlas. Its borders keep their size when it is stretched, so a frame has the same corners at any
// size.
struct AtlasSprite {
	std::string name;
	Texture texture;
	Rect part{0, 0, 1, 1}; // of the texture, from 0 to 1, bottom left first
	SpriteBorder border;
	float width = 0; // its own size in pixels
	float height = 0;

	bool HasBorder() const { return border.left + border.bottom + border.right + border.top > 0; }
	// The whole texture as one sprite.
	static AtlasSprite Of(const Texture &texture, SpriteBorder border = {});
};

// Named pictures that lie together on one texture.
class Atlas {
public:
	// The place is given in pixels from the top left corner, as picture editors and packers count.
	void Add(
		const std::string &name, const Texture &texture, int x, int y, int width, int height, SpriteBorder border = {});
	void Add(AtlasSprite sprite);

	// Null when there is no such sprite. The pointer holds as long as the atlas.
	const AtlasSprite *Find(std::string_view name) const;

private:
	struct Hash : std::hash<std::string_view> {
		using is_transparent = void;
	};
	std::unordered_map<std::string, AtlasSprite, Hash, std::equal_to<>> mSprites;
};
