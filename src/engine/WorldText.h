#pragma once

#include "engine/Renderer.h"
#include "engine/draw/TextLayout.h"

// A text that stands in the scene instead of the UI: countdowns and amounts over blocks, talk of the figures.
class WorldText : public Renderer {
public:
	std::string text;
	Color color;
	FontKind font = FontKind::Text;
	int fontSize = 20; // in units of the screens, see WorldSprite
	TextAlign align = TextAlign::Centre;
	Vec2 pivot{0.5f, 0.5f};
	Outline outline = Outline::None;
	Color outlineColor{0, 0, 0, 1};

	Color GetColor() const override { return color; }
	void SetColor(Color newColor) override { color = newColor; }

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

private:
	const TextLayout &Layout() const;

	mutable TextLayout mLayout;

	DESCRIBED(WorldText, Renderer)
};
