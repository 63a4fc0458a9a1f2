#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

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

// Something flat on the screens: it has a size, a colour and a depth, and what lies below it fades with it. By itself
// it shows nothing and serves as a container.
class Widget : public Component {
public:
	Color color;
	// Higher ones cover lower ones of the same panel.
	int depth = 0;
	Vec2 size{0, 0};        // as wished; 0 leaves it to what the widget shows
	Vec2 pivot{0.5f, 0.5f}; // the point of the widget that lies at the object's place; 0 0 is the bottom left
	Anchor left, right, bottom, top;

	float Alpha() const { return color.a; }
	void SetAlpha(float alpha) { color.a = alpha; }

	// As it is, in units. Labels follow their text, sprites their picture, until a size is set.
	virtual Vec2 Size() const { return size; }
	float Width() const { return Size().x; }
	float Height() const { return Size().y; }
	void SetSize(Vec2 newSize);
	void SetWidth(float width) { SetSize({width, Height()}); }
	void SetHeight(float height) { SetSize({Width(), height}); }

	// The area that it covers, in the object's own plane.
	Rect LocalArea() const;

	bool IsAnchored() const { return left.isSet || right.isSet || bottom.isSet || top.isSet; }
	// Moves and stretches it to where its anchors hold it now. Done by itself when the container or the screen changes.
	void FollowAnchors();

protected:
	void OnEnabled() override;
	void OnDrawBelow(DrawContext &context) override;

private:
	Rect ContainerArea() const;

	DESCRIBED(Widget, Component)
};
