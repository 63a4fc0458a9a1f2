#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"

// One colour over everything that its camera shows, windows included: for scenes that fade in and out.
class FullScreenImage : public Component, public Colored {
public:
	Color color{0, 0, 0, 1};
	Vec2 size{0, 0}; // in pixels, from the bottom left of the screen; 0: the whole screen

	Color GetColor() const override { return color; }
	void SetColor(Color newColor) override { color = newColor; }

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(FullScreenImage, Component)
};
