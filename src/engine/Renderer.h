#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"
#include "engine/Material.h"

struct DrawContext;

// Something of the scene that is seen and is no widget: a picture on the board, a sprite, a text, an effect. Disabling
// it hides it. In a window it is drawn at the place of the nearest widget above it, and clipped and faded with it.
class Renderer : public Component, public Colored {
public:
	// Higher ones cover lower ones, whatever their depth. With 0, the widget above it decides.
	int sortingOrder = 0;
	Material material;

	Color GetColor() const override { return material.GetColor("_Color"); }
	void SetColor(Color newColor) override { material.SetColor("_Color", newColor); }

	// Width and height in the world.
	Vec2 WorldSize() const;

	// The area that it takes in its own plane, and which way its top points.
	virtual Rect LocalArea() const = 0;
	virtual Vec3 LocalUp() const { return {0, 1, 0}; }

	static void SetSortingOrder(const Object &tree, int order);
	static void AddToSortingOrder(const Object &tree, int added);

protected:
	Brush BrushIn(const DrawContext &context, Color color = {}) const;

	DESCRIBED(Renderer, Component)
};
