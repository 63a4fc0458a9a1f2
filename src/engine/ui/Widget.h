#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"
#include "engine/Math.h"

struct Brush;

// Holds one side of a widget to its container: at a part of the container's size, plus some units. In a template
// `left = 0 10` stays 10 units inside the left edge, `right = 1 -10` inside the right one, `top = 0.5 0` in the middle.
struct Anchor {
	bool isSet = false;
	float relative = 0;
	float offset = 0;
};
template <>
struct FieldText<Anchor> {
	static void Read(Anchor &field, std::string_view text, FieldReader &);
};

// A flat element of the UI: it has a size, a colour and a depth, and what lies below it fades with it. By itself it
// shows nothing and serves as a container.
class Widget : public Component, public Colored {
public:
	Color color;
	bool isGrey = false; // whether it is drawn in shades of grey
	// Widgets of a higher depth cover lower ones of the same panel; of equal ones the later in the tree covers the
	// earlier.
	int depth = 0;
	Vec2 pivot{0.5f, 0.5f}; // the point of the widget that lies at the object's place; 0 0 is the bottom left

	float Alpha() const { return color.a; }
	void SetAlpha(float alpha) { color.a = alpha; }
	Color GetColor() const override { return color; }
	void SetColor(Color newColor) override { color = newColor; }

	// The size, in units of the screens. A widget without a size of its own is as large as what it shows: a label as
	// its text, a sprite as its picture. Setting 0 goes back to that.
	Vec2 Size() const;
	float Width() const { return Size().x; }
	float Height() const { return Size().y; }
	void SetSize(Vec2 newSize);
	void SetWidth(float width) { SetSize({width, size.y}); }
	void SetHeight(float height) { SetSize({size.x, height}); }

	// Returns the area that the widget covers, in the object's own plane.
	Rect LocalArea() const;
	// Returns the area that the widgets on an object and below it cover, in the plane of that object. Those on inactive
	// objects below it do not count. Empty when there are none.
	static Rect AreaOfAll(const Object &object);

	// The container is the nearest thing above that has a size: a widget, a panel with a region, or the whole screen.
	// Widgets follow by themselves when a widget or the screen changes; call FollowAnchors after changing an anchor or
	// the region of a panel.
	Anchor left, right, bottom, top;
	bool IsAnchored() const { return left.isSet || right.isSet || bottom.isSet || top.isSet; }
	void FollowAnchors() { FollowAnchors(GetObject()); }
	// Puts all anchored widgets on an object and below it into place.
	static void FollowAnchors(const Object &tree);

protected:
	void OnEnabled() override;
	void OnDrawBelow(DrawContext &context) override;

	virtual Vec2 OwnSize() const { return {0, 0}; }
	// Must be called after each change of the size, so that what is anchored to this widget follows.
	void SizeChanged() { FollowAnchors(); }
	Brush BrushIn(const DrawContext &context) const;

	Vec2 size{0, 0};

private:
	Rect ContainerArea() const;
	void Follow();

	DESCRIBED(Widget, Component)
};
