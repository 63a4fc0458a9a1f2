#pragma once

#include "engine/Colored.h"
#include "engine/Component.h"
#include "engine/Math.h"

#include <optional>

// A group of widgets that is drawn as a whole: over or under other panels, faded together, and cut off at the edges of
// its region when it has one. Every window has one; of two windows with equal depth, the one that was shown last is on
// top. Panels inside a window, such as those of its lists, stay with it.
class Panel : public Component, public Colored {
public:
	float alpha = 1;
	// Panels of a higher depth cover those of a lower one. The sorting order goes before all depths: windows have 100,
	// and content/resources/pieces.txt says above `Box` what the others have. A 0 stands for the value of the panel
	// above.
	int depth = 0;
	int sortingOrder = 0;
	Vec2 clipCentre{0, 0};
	Vec2 clipSize{0, 0}; // 0: nothing is cut off

	bool IsClipping() const { return clipSize != Vec2(0); }
	// Returns the region as it is now, in the panel's own plane.
	Rect Region() const;
	Vec2 ClipOffset() const;
	// Keeps the region at its place on the screen from now on, even when the panel is moved. ClipOffset then makes up
	// for the move. For scroll views.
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
	std::optional<Vec2> mHome; // the panel's place when KeepRegion was called
	int mNumber = 0;           // panels with a higher number were shown later

	DESCRIBED(Panel, Component)
};
