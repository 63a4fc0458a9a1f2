#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"
#include "engine/Material.h"

struct DrawContext;

// The base of everything visible in the scene that is no widget: a picture on the board, a sprite, a text, an effect. A
// disabled one is hidden. In a window it takes the drawing order of the nearest widget above it, and is clipped and
// faded with that widget.
class Renderer : public Component, public Colored {
public:
	// Renderers with a higher number cover others, whatever their depth. With 0, the widget above decides.
	int sortingOrder = 0;
	Material material;

	Color GetColor() const override { return material.GetColor("_Color"); }
	void SetColor(Color newColor) override { material.SetColor("_Color", newColor); }

	Vec2 WorldSize() const;

	// Return the area that the renderer takes in its own plane, and the direction of its top.
	virtual Rect LocalArea() const = 0;
	virtual Vec3 LocalUp() const { return {0, 1, 0}; }

	static void SetSortingOrder(const Object &tree, int order);
	static void AddToSortingOrder(const Object &tree, int added);

protected:
	Brush BrushIn(const DrawContext &context, Color color = {}) const;

	DESCRIBED(Renderer, Component)
};
