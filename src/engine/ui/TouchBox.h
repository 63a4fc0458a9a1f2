#pragma once

#include "engine/input/Collider.h"

// A collider that covers what can be seen: the widget or the picture on its object, what a panel's region lets through,
// or else all widgets below. It follows their sizes.
class TouchBox : public BoxCollider {
public:
	float Reach() const override;

private:
	std::optional<Box> Covered() const override;
	// Returns the area in the object's own plane, and sets `up` to the direction of its top.
	Rect Area(Vec3 &up) const;

	DESCRIBED(TouchBox, BoxCollider)
};
