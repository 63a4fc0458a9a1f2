#pragma once

#include "engine/input/Collider.h"

// The touchable area of what shows: of the widget or the picture on its object, of what a panel's
// region lets through, or else of all widgets below. It follows their sizes.
class TouchBox : public BoxCollider {
public:
	float Reach() const override;

private:
	std::optional<Box> Covered() const override;
	// In the object's own plane, and which way its top points.
	Rect Area(Vec3 &up) const;

	DESCRIBED(TouchBox, BoxCollider)
};
