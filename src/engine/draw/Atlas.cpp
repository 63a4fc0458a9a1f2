#include "engine/draw/Atlas.h"

AtlasSprite AtlasSprite::Of(const Texture &texture, SpriteBorder border)
{
	return {texture.Name(), texture, {0, 0, 1, 1}, border, float(texture.Width()), float(texture.Height())};
}

void Atlas::Add(
	const std::string &name, const Texture &texture, int x, int y, int width, int height, SpriteBorder border)
{
	const float fullWidth = float(texture.Width()), fullHeight = float(texture.Height());
	Rect part{x / fullWidth, 1 - (y + height) / fullHeight, (x + width) / fullWidth, 1 - y / fullHeight};
	Add({name, texture, part, border, float(width), float(height)});
}

void Atlas::Add(AtlasSprite sprite)
{
	std::string name = sprite.name;
	mSprites.insert_or_assign(std::move(name), std::move(sprite));
}

const AtlasSprite *Atlas::Find(std::string_view name) const
{
	auto place = mSprites.find(name);
	return place == mSprites.end() ? nullptr : &place->second;
}
