#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"
#include "engine/Math.h"

#include <optional>

// A group of widgets that is drawn as a whole: over or under other panels, faded together, and cut off at the edges of
// its region when it has one. Every window has one; of equal ones the window that was shown last is on top. Panels
// inside a window, such as those of its lists, stay with it.
class Panel : public Component, public Colored {
public:
	float alpha = 1;
	// Higher ones cover lower ones. The sorting order goes before all depths: windows have 100, and
	// content/resources/pieces.txt says above `Box` what the others have. Where 0 stands, that of the panel above
	// holds.
	int depth = 0;
	int sortingOrder = 0;
	Vec2 clipCentre{0, 0};
	Vec2 clipSize{0, 0}; // 0: nothing is cut off

	bool IsClipping() const { return clipSize != Vec2(0); }
	// The region as it is now, in the panel's own plane.
	Rect Region() const;
	Vec2 ClipOffset() const;
	// From now on the region keeps its place on the screen when the panel is moved, and its offset says by how much.
	// Scroll views ask for it.
	void KeepRegion();

	// A panel only fades, it has no tint.
	Color GetColor() const override { return {1, 1, 1, alpha}; }
	void SetColor(Color newColor) override { alpha = newColor.a; }

protected:
	void OnEnabled() override;
	void OnDisabled() override;
	void OnDrawBelow(DrawContext &context) override;

private:
	Vec2 clipOffset{0, 0};
	std::optional<Vec2> mHome; // where the panel stood when its region was to be kept
	int mNumber = 0;           // higher ones were shown later

	DESCRIBED(Panel, Component)
};
