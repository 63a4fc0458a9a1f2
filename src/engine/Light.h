#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"

// A light that brightens what lies around it on the screen. A black one has no effect.
class Light : public Component, public Colored {
public:
	Color color;
	float range = 1; // the radius in world units

	Color GetColor() const override { return color; }
	void SetColor(Color newColor) override { color = newColor; }

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(Light, Component)
};
