#include "engine/draw/Atlas.h"

#include "engine/Bundle.h"

namespace {
AtlasSprite::Source spriteSource;
}

AtlasSprite AtlasSprite::Of(const Texture &texture)
{
	return {texture.Name(), texture, {0, 0, 1, 1}, float(texture.Width()), float(texture.Height())};
}

void AtlasSprite::SetSource(Source newSource)
{
	spriteSource = std::move(newSource);
}

const AtlasSprite *AtlasSprite::Find(std::string_view name)
{
	return spriteSource && !name.empty() ? spriteSource(name) : nullptr;
}

void FieldText<const AtlasSprite *>::Read(const AtlasSprite *&field, std::string_view text, FieldReader &)
{
	const std::string name = Unquote(text);
	field = AtlasSprite::Find(name);
	if (!field && !name.empty() && name != "none")
		throw FieldError("there is no sprite \"" + name + "\"");
}

Atlas::Atlas(const SpriteAtlas &places, const Texture &texture)
{
	if (!texture)
		return;
	const float unit = 1.f / places.scale, fullWidth = texture.Width(), fullHeight = texture.Height();
	for (const SpriteAtlas::Sprite &place : places.sprites) {
		const int right = place.x + place.width, bottom = place.y + place.height;
		mSprites[place.name] = {place.name, texture,
			{place.x / fullWidth, 1 - bottom / fullHeight, right / fullWidth, 1 - place.y / fullHeight},
			place.width * unit, place.height * unit,
			{place.left * unit, place.bottom * unit, place.right * unit, place.top * unit}};
	}
}

const AtlasSprite *Atlas::Find(std::string_view name) const
{
	auto place = mSprites.find(name);
	return place == mSprites.end() ? nullptr : &place->second;
}
