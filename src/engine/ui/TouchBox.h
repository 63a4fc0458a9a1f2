#pragma once

#include "engine/input/Collider.h"

// The touchable area of a widget: that of the widget itself, or of everything that shows below it. It follows their
// sizes.
class TouchBox : public BoxCollider {
public:
	std::optional<float> Meet(const Ray &ray) const override;
	// In the object's own plane.
	Rect Area() const;

	DESCRIBED(TouchBox, BoxCollider)
};

// The area of all widgets on an object and below it, in the plane of that object. Empty when there are none.
Rect AreaOfWidgets(const Object &object);
