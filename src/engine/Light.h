#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"

// Lights up what lies around it on the screen. A black light does nothing.
class Light : public Component, public Colored {
public:
	Color color;
	float range = 1; // how far it reaches, in the world

	Color GetColor() const override { return color; }
	void SetColor(Color newColor) override { color = newColor; }

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(Light, Component)
};
