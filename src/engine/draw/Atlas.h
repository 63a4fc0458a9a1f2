#pragma once

#include "engine/Math.h"
#include "engine/draw/Texture.h"

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

struct SpriteAtlas;

// One picture of an atlas. Its borders keep their size when it is stretched, so a frame has the same corners at any
// size. Widths and heights are in units of the screens.
struct AtlasSprite {
	std::string name;
	Texture texture;
	Rect part{0, 0, 1, 1}; // its place on the texture, from 0 to 1; (0, 0) is the bottom left corner
	float width = 0;
	float height = 0;
	Rect border{0, 0, 0, 0}; // how wide each of the four edges is

	bool HasBorder() const { return border != Rect(); }
	// Returns the whole texture as one sprite.
	static AtlasSprite Of(const Texture &texture);

	// The function that finds the sprite that a template or the code names. It is set once at the start, and returns
	// null for an empty or unknown name. The sprites stay as long as the program runs.
	using Source = std::function<const AtlasSprite *(std::string_view name)>;
	static void SetSource(Source source);
	static const AtlasSprite *Find(std::string_view name);
};

template <>
struct FieldText<const AtlasSprite *> {
	static void Read(const AtlasSprite *&field, std::string_view text, FieldReader &);
};

// Named pictures that lie together on one texture.
class Atlas {
public:
	Atlas() = default;
	Atlas(const SpriteAtlas &places, const Texture &texture);

	// Returns null when there is no such sprite. The pointer is valid as long as the atlas exists.
	const AtlasSprite *Find(std::string_view name) const;

private:
	struct Hash : std::hash<std::string_view> {
		using is_transparent = void;
	};
	std::unordered_map<std::string, AtlasSprite, Hash, std::equal_to<>> mSprites;
};
