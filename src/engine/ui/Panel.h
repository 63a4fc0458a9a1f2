#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// A group of widgets that is drawn as a whole: over or under other panels, faded together, and cut off at the edges of
// its region when it has one. Every window has one.
class Panel : public Component {
public:
	float alpha = 1;
	int depth = 0;
	// Goes before all depths. Windows have 100, what flies over them 104, boxes and notices 200.
	int sortingOrder = 0;
	Vec2 clipCentre{0, 0};
	Vec2 clipSize{0, 0}; // 0: nothing is cut off
	// Moves the region. A scroll view moves its panel one way and the region the other, so that it stays in its place.
	Vec2 clipOffset{0, 0};

	bool IsClipping() const { return clipSize != Vec2(0); }
	Rect Region() const;

protected:
	void OnCreated() override;
	void OnDrawBelow(DrawContext &context) override;

private:
	int mNumber = 0;

	DESCRIBED(Panel, Component)
};
