#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// The top of a scene's screens. It scales what lies below so that the screen is as many units high as the design wants,
// whatever its pixels; the UI camera's half height is 1. Anchored widgets below it follow when the screen changes.
class UIRoot : public Component {
public:
	float ManualHeight() const { return manualHeight; }
	void SetManualHeight(float height);
	// Returns the area of the whole screen, in units around the root.
	Rect ScreenArea() const;
	// Returns where a pixel of the screen lies in the world; 0 0 is the bottom left.
	Vec3 PlaceOf(Vec2 pixel) const;
	// Returns the place in the world nearest to the given one around which a whole area lies on the screen. The area is
	// in units of the screens.
	Vec3 KeepOnScreen(Vec3 place, const Rect &area) const;
	// Moves an object by the shortest way that brings all its widgets onto the screen.
	void KeepOnScreen(Object &object) const;
	// For something that the finger must not cover: returns where the middle of its upper edge goes, so that it lies
	// above the finger or, at the top of the screen, below it.
	Vec3 GetTouchScreenPositon(Vec3 worldPos, float width, float height) const;

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void Fit();

	float manualHeight = 640;

	DESCRIBED(UIRoot, Component)
};
