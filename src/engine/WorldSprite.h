#pragma once

#include "engine/Renderer.h"

struct AtlasSprite;

// A sprite that stands in the scene instead of the UI: the bars, icons and frames over blocks. It has a size besides
// the object's scale, so that a bar can grow while its ends keep their shape.
class WorldSprite : public Renderer {
public:
	// How many units of the screens make one unit of the world.
	static constexpr float UnitsPerWorldUnit = 100;

	const AtlasSprite *sprite = nullptr;
	Color color;
	Vec2 size{0, 0}; // in world units; 0 stands for the sprite's own size
	Vec2 pivot{0.5f, 0.5f};

	// An empty or unknown name shows nothing.
	void SetSprite(std::string_view name);
	// Shows a whole texture in place of the sprite.
	void SetTexture(const Texture &texture);
	Vec2 Size() const;

	Color GetColor() const override { return color; }
	void SetColor(Color newColor) override { color = newColor; }

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

	DESCRIBED(WorldSprite, Renderer)
};
