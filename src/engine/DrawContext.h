#pragma once

#include "engine/Math.h"
#include "engine/draw/DrawList.h"

class Object;

// The projection of a camera: its position and axes, and how many pixels a world unit takes.
struct CameraView {
	Vec3 place{0};
	Vec3 right{1, 0, 0};
	Vec3 up{0, 1, 0};
	Vec3 forward{0, 0, 1};
	float unit = 1;
	Vec2 centre{0};

	// ToScreen gives pixels from the bottom left and, as z, the depth in front of the camera; ToWorld takes the same.
	Vec3 ToScreen(Vec3 point) const;
	Vec3 ToWorld(Vec3 pixel) const;
	Vec2 Direction(Vec3 direction) const { return Vec2(glm::dot(direction, right), glm::dot(direction, up)) * unit; }
};

// The argument of OnDraw and OnDrawBelow, when a camera collects what it shows: the list to add to, and the settings
// that parents pass down to everything below them. Panels and widgets change the settings in OnDrawBelow, renderers
// read them in OnDraw.
struct DrawContext {
	DrawList &list;
	const CameraView &view;

	DrawOrder order; // the drawing order of the nearest widget above
	Rect clip = Brush::Everywhere;
	float alpha = 1;
	Color tint; // the colour of the light that falls on the object

	// Return how a plane of the object lies on the screen: the upright one of widgets and sprites (x to the right, y
	// up), or the one on the ground (x to the right, z up).
	Placement Standing(const Object &object) const;
	Placement Lying(const Object &object) const;
	// Whether an area of such a plane reaches into the view. Most of the board does not, and is skipped.
	bool Sees(const Placement &at, const Rect &area) const;
	// Returns the drawing order of an object that is no widget. Nearer objects cover farther ones, and all of them
	// cover the widget they belong to. A sorting order other than 0 replaces that widget's order.
	DrawOrder OrderOf(const Object &object, int sortingOrder = 0) const;
	// Takes the drawing order of a widget, for something that is not below it in the tree.
	void TakeOrderOf(const Object &widget);
	// Converts a rectangle in the world's x-y plane to pixels of the view.
	Rect ToScreen(const Rect &area) const;
};
