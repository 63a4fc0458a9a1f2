#pragma once

#include "engine/Math.h"
#include "engine/draw/DrawList.h"

class Object;

// How a camera turns the world into pixels: its place and axes, and how many pixels a world unit takes.
struct CameraView {
	Vec3 place{0};
	Vec3 right{1, 0, 0};
	Vec3 up{0, 1, 0};
	Vec3 forward{0, 0, 1};
	float unit = 1;
	Vec2 centre{0};

	// Pixels from the bottom left, and the depth in front of the camera.
	Vec3 ToScreen(Vec3 point) const;
	Vec3 ToWorld(Vec3 pixel) const;
	Vec2 Direction(Vec3 direction) const { return Vec2(glm::dot(direction, right), glm::dot(direction, up)) * unit; }
};

// What a component gets when a camera collects what it shows: the list to add to, and what the objects above have laid
// down for everything below them. Panels and widgets change it in OnDrawBelow, renderers read it in OnDraw.
struct DrawContext {
	DrawList &list;
	const CameraView &view;

	DrawOrder order; // of the nearest widget above
	Rect clip = Brush::Everywhere;
	float alpha = 1;
	Color tint; // the light in which it stands

	// How an object's own plane lies on the screen: the one in which widgets and sprites stand (x to the right, y up),
	// or the one in which things lie on the ground (x to the right, z up).
	Placement Standing(const Object &object) const;
	Placement Lying(const Object &object) const;
	// Whether an area of such a plane reaches into the view. Most of the board lies outside, and need not be worked
	// out.
	bool Sees(const Placement &at, const Rect &area) const;
	// The order for something that is no widget: nearer things cover farther ones, all above the widget they belong to.
	// A sorting order other than 0 decides in place of that widget.
	DrawOrder OrderOf(const Object &object, int sortingOrder = 0) const;
	// Takes the drawing order of a widget, for something that is not below it in the tree.
	void TakeOrderOf(const Object &widget);
	// A rectangle in the world's x-y plane, in pixels of the view.
	Rect ToScreen(const Rect &area) const;
};
